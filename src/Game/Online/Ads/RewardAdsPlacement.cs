namespace Lumora.Online;

/// <summary>
/// The places in the game where the player gets something for watching a video. The remote configuration and the reports use the same names.
/// </summary>
public enum RewardAdsPlacement
{
    pick_lumora_panel_ads_button_click = 0,
    add_gems_in_shop = 1,
    add_bucks_in_shop = 2,
    story_complete_page_ads_click = 3,
    save_her_button_click = 4,
    epic_choise_click = 5,
    epic_skin_choise_click = 6,
    epic_chat_choise_click = 7,
    select_furniture_click = 8,
    epic_minigame_skin_choise_click = 9,
    three_choices_page = 10,
    merge_web_remove = 11,
    merge_bubble_timer_skip = 12,
    merge_parent_timer_skip = 13,
    merge_lootbox_timer_skip = 14,
    merge_autoparent_timer_skip = 15,
    energy_refill = 16,
    add_bucks_in_flow = 17,
    merge_reward_boost = 18,
    merge_parent_timer_skip_popup = 19,
    cleanup_task_discount = 20,
    decor_task_discount = 21,
    daily_reward_popup = 22,
    dynamic_offer_bucks = 23,
    dynamic_offer_energy = 24,
    dynamic_offer_stars = 25,
    dynamic_offer_task_token = 26,
    dynamic_offer_power_up = 27,
    merge_token_recycler_reroll = 28,
    add_token_in_shop = 29,
    merge_unlock_slots = 30,
    merge_pickatoken_get_all = 31,
    storage_cell_unlock = 32,
}
