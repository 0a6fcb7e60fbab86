/** The panel beside the app. Sets what the simulated phone answers, and makes things happen on it. */
const phone = document.querySelector('iframe').contentWindow
let shown = ''

function element(tag, properties, ...children) {
  const created = Object.assign(document.createElement(tag), properties)
  created.append(...children)
  return created
}

function serviceRow({ name, label, choices, chosen }) {
  const options = new Set([...choices, chosen])
  return element('label', { className: 'service' }, label, element('select', {
    className: 'control',
    onchange: ({ target }) => phone.simulator.set(name, target.value),
  }, ...[...options].map(choice => element('option', { value: choice, selected: choice === chosen }, choice))))
}

function eventRow(event) {
  const payload = element('input', { className: 'control field', placeholder: '内容，可不填' })
  return element('form', {
    className: 'event',
    onsubmit: (submit) => {
      submit.preventDefault()
      phone.simulator.raise(event, readPayload(payload.value))
    },
  }, payload, element('button', { className: 'control button' }, event))
}

function readPayload(text) {
  try {
    return text ? JSON.parse(text) : undefined
  }
  catch {
    return text
  }
}

/** Updates the panel. Runs again and again, because pages that open may add services. */
function refresh() {
  const services = phone.simulator?.list() ?? []
  const events = (phone.simulator?.events() ?? []).filter(event => !services.some(({ name }) => name === event))
  const present = JSON.stringify([services, events])
  if (present === shown)
    return
  shown = present
  document.querySelector('#services').replaceChildren(...services.map(serviceRow))
  document.querySelector('#events').replaceChildren(...events.length ? [element('h2', {}, '事件')] : [], ...events.map(eventRow))
}

setInterval(refresh, 500)
document.querySelector('#reload').onclick = () => phone.location.reload()
document.querySelector('#reset').onclick = () => {
  phone.localStorage.clear()
  phone.location.reload()
}
