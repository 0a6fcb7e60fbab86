/** The levels of the member programme. Level 0 is for customers who have not joined it. */
export const RANKS = [
  { rank_id: 0, rank_name: '非会员', energy: 0, level_color: '#5DBE9F', level_color1: '#2F8F72' },
  { rank_id: 1, rank_name: '青禾会员', energy: 1, level_color: '#00A078', level_color1: '#005A46' },
  { rank_id: 2, rank_name: '银穗会员', energy: 500, level_color: '#9AA9B8', level_color1: '#5E7083' },
  { rank_id: 3, rank_name: '金穗会员', energy: 2000, level_color: '#E3B04B', level_color1: '#A87414' },
  { rank_id: 4, rank_name: '丰年会员', energy: 6000, level_color: '#5B4B8A', level_color1: '#2E2350' },
]

/** The cities that have the member programme. */
export const PROGRAMME_CITIES = ['厦门市', '泉州市', '深圳市', '大连市']
