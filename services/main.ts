/*
 * Starts the services on the port from SERVICES_PORT, or 8700 if unset, and prints their address.
 */
import process from 'node:process'
import { startServices } from './server'

const port = Number(process.env.SERVICES_PORT ?? 8700)

const services = await startServices({ port, log: line => console.log(line) })

console.log(`Services: ${services.url}/services`)
