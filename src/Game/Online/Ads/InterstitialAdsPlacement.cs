namespace Lumora.Online;

/// <summary>The occasions on which the game requests an interstitial. The remote configuration uses the same names.</summary>
public enum InterstitialAdsPlacement
{
    save_her_popup_cancel_click = 0,
    story_complete_popup_cancel_click = 1,
    merge_reward_boost_cancel_click = 2,
    merge_parent_timer_skip_popup_cancel_click = 3,
    page_open = 4,
    splash_shown = 5,
    merge_task_collect = 6,
    merge_token_tap = 7,
    merge_idle = 8,
    daily_reward_popup_cancel = 9,
}
