/*
 * Supplies the texts that stand for the steps of lessons in reports: fixed ones from properties,
 * and ones with a number or an id in them from the methods at the end. A member's name usually
 * begins with its lesson, and the text is often only the rest of it, so the same text comes back
 * for several lessons and has to be read together with a lesson name from TutorialName. How much
 * of the beginning is dropped differs from group to group. Nothing here keeps state or checks the
 * order in which steps are reported; the numbers in the names are plain text.
 */
namespace Lumora.Tutorials;

/// <summary>
/// The names of the lessons' steps in reports. They never change, even where they are misspelled, because past reports are compared with
/// new ones.
/// </summary>
public static class TutorialStepName
{
    /// <summary>
    /// The lesson's part of the member name, APP_init, is left out of the text:
    /// APP_init_tech_loaded gives tech_loaded. These are properties and not constants, so they
    /// can't be case labels or attribute arguments.
    /// </summary>
    public static string APP_init_tech_loaded => "tech_loaded";
    public static string APP_init_app_initialized => "app_initialized";

    /// <summary>
    /// The loading texts come back unchanged in both episodes, in FTUE_opening_2, in FTUE_park_1
    /// and in Tiktok. Counting loading_started without the lesson adds all of those together.
    /// </summary>
    public static string FTUE_opening_1_loading_started => "loading_started";
    public static string FTUE_opening_1_loading_completed => "loading_completed";
    public static string FTUE_opening_1_completed => "completed";

    public static string FTUE_episode_1_loading_started => "loading_started";
    public static string FTUE_episode_1_loading_completed => "loading_completed";
    /// <summary>
    /// Only the first choice of this episode has transition steps; choice 2 has just its beginning
    /// and its end. A funnel made for choice 1 can't be reused for choice 2 by changing the number.
    /// </summary>
    public static string FTUE_episode_1_choice_1_transition_started => "choice_1_transition_started";
    public static string FTUE_episode_1_choice_1_transition_completed => "choice_1_transition_completed";
    /// <summary>
    /// This text is also the beginning of choice_1_complete and of the two transition texts.
    /// Reports have to compare whole texts, since a search by prefix would count one choice up to
    /// four times.
    /// </summary>
    public static string FTUE_episode_1_choice_1 => "choice_1";
    public static string FTUE_episode_1_choice_1_complete => "choice_1_complete";
    public static string FTUE_episode_1_choice_2 => "choice_2";
    public static string FTUE_episode_1_choice_2_complete => "choice_2_complete";
    /// <summary>
    /// Here completed closes the lesson, while a single choice ends in complete without the d. Keep
    /// the two endings apart when filtering.
    /// </summary>
    public static string FTUE_episode_1_completed => "completed";

    public static string FTUE_episode_2_loading_started => "loading_started";
    public static string FTUE_episode_2_loading_completed => "loading_completed";
    /// <summary>
    /// The intro has its own pair of steps besides the loading pair, so the time spent loading can
    /// be told from the time spent watching.
    /// </summary>
    public static string FTUE_episode_2_intro_started => "intro_started";
    public static string FTUE_episode_2_intro_completed => "intro_completed";
    /// <summary>
    /// The outfit steps separate opening the picker, selecting in it and confirming. The three
    /// selected texts name what was picked and carry no number, so they imply no order among
    /// themselves.
    /// </summary>
    public static string FTUE_episode_2_pickoutfit_click_play => "pickoutfit_click_play";
    public static string FTUE_episode_2_pickoutfit_selected_hair => "pickoutfit_selected_hair";
    public static string FTUE_episode_2_pickoutfit_selected_lumora => "pickoutfit_selected_lumora";
    public static string FTUE_episode_2_pickoutfit_selected_dress => "pickoutfit_selected_dress";
    public static string FTUE_episode_2_pickoutfit_click_confirm => "pickoutfit_click_confirm";
    public static string FTUE_episode_2_choice_1_transition_started => "choice_1_transition_started";
    public static string FTUE_episode_2_choice_1_transition_completed => "choice_1_transition_completed";
    public static string FTUE_episode_2_choice_1 => "choice_1";
    public static string FTUE_episode_2_choice_1_complete => "choice_1_complete";
    /// <summary>
    /// Unlike in the first episode, choices 2 and 3 have transition steps too, which makes four
    /// texts for each of the three choices.
    /// </summary>
    public static string FTUE_episode_2_choice_2_transition_started => "choice_2_transition_started";
    public static string FTUE_episode_2_choice_2_transition_completed => "choice_2_transition_completed";
    public static string FTUE_episode_2_choice_2 => "choice_2";
    public static string FTUE_episode_2_choice_2_complete => "choice_2_complete";
    public static string FTUE_episode_2_choice_3_transition_started => "choice_3_transition_started";
    public static string FTUE_episode_2_choice_3_transition_completed => "choice_3_transition_completed";
    public static string FTUE_episode_2_choice_3 => "choice_3";
    public static string FTUE_episode_2_choice_3_complete => "choice_3_complete";
    public static string FTUE_episode_2_completed => "completed";

    /// <summary>
    /// All three texts equal those of FTUE_opening_1. Only the lesson name, FTUE_opening_1 or
    /// FTUE_opening_2, shows which opening a report is about.
    /// </summary>
    public static string FTUE_opening_2_loading_started => "loading_started";
    public static string FTUE_opening_2_loading_completed => "loading_completed";
    public static string FTUE_opening_2_completed => "completed";

    /// <summary>
    /// The text is what follows FTUE_merge, so house stays in it, although TutorialName also has a
    /// lesson called FTUE_merge_house. The endings are start and complete here, not started and
    /// completed as in the loading steps above.
    /// </summary>
    public static string FTUE_merge_house_loading_start => "house_loading_start";
    public static string FTUE_merge_house_loading_complete => "house_loading_complete";
    public static string FTUE_merge_button_play_click => "button_play_click";
    /// <summary>
    /// Drags and clicks are counted separately: drags 1 to 3 are followed in this list by clicks 1
    /// to 6 and then by drags 4 and 5. A number therefore gives the place among steps of its own
    /// kind, not the place in the lesson.
    /// </summary>
    public static string FTUE_merge_tutorial_drag_1_complete => "tutorial_drag_1_complete";
    public static string FTUE_merge_tutorial_drag_2_complete => "tutorial_drag_2_complete";
    public static string FTUE_merge_tutorial_drag_3_complete => "tutorial_drag_3_complete";
    /// <summary>
    /// These six texts are also what FTUE_merge_tutorial_click_complete returns for 1 to 6; for 1
    /// both give tutorial_click_1_complete. Change neither form alone, or one click would appear in
    /// reports under two names.
    /// </summary>
    public static string FTUE_merge_tutorial_click_1_complete => "tutorial_click_1_complete";
    public static string FTUE_merge_tutorial_click_2_complete => "tutorial_click_2_complete";
    public static string FTUE_merge_tutorial_click_3_complete => "tutorial_click_3_complete";
    public static string FTUE_merge_tutorial_click_4_complete => "tutorial_click_4_complete";
    public static string FTUE_merge_tutorial_click_5_complete => "tutorial_click_5_complete";
    public static string FTUE_merge_tutorial_click_6_complete => "tutorial_click_6_complete";
    public static string FTUE_merge_tutorial_drag_4_complete => "tutorial_drag_4_complete";
    public static string FTUE_merge_tutorial_drag_5_complete => "tutorial_drag_5_complete";
    /// <summary>
    /// Each of the two tasks has a text for its notification and one for the click that completes
    /// it. The number comes last here, unlike in the drag and click steps.
    /// </summary>
    public static string FTUE_merge_task_notification_showed_1 => "task_notification_showed_1";
    public static string FTUE_merge_complete_task_click_1 => "complete_task_click_1";
    public static string FTUE_merge_task_notification_showed_2 => "task_notification_showed_2";
    public static string FTUE_merge_complete_task_click_2 => "complete_task_click_2";
    public static string FTUE_merge_token_info_showed => "token_info_showed";
    public static string FTUE_merge_token_info_close_click => "token_info_close_click";
    public static string FTUE_merge_button_home_click => "button_home_click";
    public static string FTUE_merge_button_notification_click => "button_notification_click";
    /// <summary>
    /// This is the appearance of a chat notification, whereas button_notification_click is a tap on
    /// a button. The verb also differs from the task notifications, which use showed.
    /// </summary>
    public static string FTUE_merge_chat_notification_appear => "chat_notification_appear";
    public static string FTUE_merge_completed => "completed";

    public static string FTUE_park_1_mainpage_showed => "mainpage_showed";
    /// <summary>
    /// The chat and go buttons end in clicked, while the buttons in FTUE_merge end in click. No
    /// common ending can be relied on to find all taps.
    /// </summary>
    public static string FTUE_park_1_button_chat_clicked => "button_chat_clicked";
    public static string FTUE_park_1_button_go_clicked => "button_go_clicked";
    public static string FTUE_park_1_loading_started => "loading_started";
    public static string FTUE_park_1_loading_completed => "loading_completed";
    public static string FTUE_park_1_dialogue_started => "dialogue_started";
    public static string FTUE_park_1_dialogue_completed => "dialogue_completed";
    /// <summary>
    /// Message 1 is listed before the outfit picker starts and messages 2 to 5 after it, yet one
    /// counter runs through all five. The text zudo_msg_1_click also differs from
    /// zudo_msg_1_clicked, which other lessons use.
    /// </summary>
    public static string FTUE_park_1_zudo_msg_1_click => "zudo_msg_1_click";
    public static string FTUE_park_1_pickoutfit_started => "pickoutfit_started";
    public static string FTUE_park_1_zudo_msg_2_click => "zudo_msg_2_click";
    public static string FTUE_park_1_zudo_msg_3_click => "zudo_msg_3_click";
    public static string FTUE_park_1_zudo_msg_4_click => "zudo_msg_4_click";
    public static string FTUE_park_1_zudo_msg_5_click => "zudo_msg_5_click";
    /// <summary>
    /// Previewing a skin and selecting it are separate steps, so reports can tell a player who
    /// looked at a skin from one who took it.
    /// </summary>
    public static string FTUE_park_1_pickoutfit_skin_preview_click => "pickoutfit_skin_preview_click";
    public static string FTUE_park_1_pickoutfit_skin_selected => "pickoutfit_skin_selected";
    /// <summary>
    /// Of the three choices in this lesson only the first has transition steps, so a missing
    /// transition for choice 2 or 3 is no sign of a lost report.
    /// </summary>
    public static string FTUE_park_1_choice_1_transition_started => "choice_1_transition_started";
    public static string FTUE_park_1_choice_1_transition_completed => "choice_1_transition_completed";
    public static string FTUE_park_1_choice_1 => "choice_1";
    public static string FTUE_park_1_choice_1_complete => "choice_1_complete";
    public static string FTUE_park_1_choice_2 => "choice_2";
    public static string FTUE_park_1_choice_2_complete => "choice_2_complete";
    public static string FTUE_park_1_choice_3 => "choice_3";
    public static string FTUE_park_1_choice_3_complete => "choice_3_complete";
    /// <summary>
    /// Showing the closing page and completing the lesson are separate steps, so a player who
    /// leaves on that page can be told from one who goes on.
    /// </summary>
    public static string FTUE_park_1_complete_page_showed => "complete_page_showed";
    public static string FTUE_park_1_completed => "completed";

    /// <summary>
    /// The three task texts are the same as those of FTUE_parent_levelup, so task_completed_1 alone
    /// doesn't say which lesson's task was done.
    /// </summary>
    public static string FTUE_park_2_task_completed_1 => "task_completed_1";
    public static string FTUE_park_2_task_completed_2 => "task_completed_2";
    public static string FTUE_park_2_task_completed_3 => "task_completed_3";
    public static string FTUE_park_2_episode_notification_appear => "episode_notification_appear";
    public static string FTUE_park_2_episode_notification_click => "episode_notification_click";
    public static string FTUE_park_2_button_go_clicked => "button_go_clicked";
    public static string FTUE_park_2_episode_started => "episode_started";
    public static string FTUE_park_2_dialogue_completed => "dialogue_completed";
    /// <summary>
    /// The group ends with episode_completed and has no plain completed. A report that finds
    /// finished lessons by the text completed doesn't find this one.
    /// </summary>
    public static string FTUE_park_2_episode_completed => "episode_completed";

    /// <summary>
    /// The message numbers in this group are 5, 9, 11 and 13. The gaps mean that the other messages
    /// have no text here, so the numbers can't be used to count steps.
    /// </summary>
    public static string FTUE_decor_dera_msg_5_clicked => "dera_msg_5_clicked";
    public static string FTUE_decor_button_decor_click => "button_decor_click";
    /// <summary>
    /// Only the first decor, which belongs to the lesson's name, is dropped:
    /// FTUE_decor_decor_pin_1_click gives decor_pin_1_click. A pin has one text for the click on it
    /// and another, with task in it, for the work completed.
    /// </summary>
    public static string FTUE_decor_decor_pin_1_click => "decor_pin_1_click";
    public static string FTUE_decor_decor_task_1_complete => "decor_task_1_complete";
    public static string FTUE_decor_dera_msg_9_clicked => "dera_msg_9_clicked";
    public static string FTUE_decor_decor_pin_2_click => "decor_pin_2_click";
    public static string FTUE_decor_decor_task_2_complete => "decor_task_2_complete";
    public static string FTUE_decor_decor_pin_3_click => "decor_pin_3_click";
    public static string FTUE_decor_decor_task_3_complete => "decor_task_3_complete";
    public static string FTUE_decor_decor_pin_4_click => "decor_pin_4_click";
    public static string FTUE_decor_decor_pin_5_click => "decor_pin_5_click";
    /// <summary>
    /// The texts of pins 6 and 7 are decor_pi6_5_click and decor_pi6_7_click. Reports have to be
    /// searched for exactly these, because a text put together on the pattern of pins 1 to 5
    /// doesn't match them.
    /// </summary>
    public static string FTUE_decor_decor_pin_6_click => "decor_pi6_5_click";
    public static string FTUE_decor_decor_pin_7_click => "decor_pi6_7_click";
    public static string FTUE_decor_decor_task_4_complete => "decor_task_4_complete";
    /// <summary>
    /// The texts for tasks 5, 6 and 7 come back in FTUE_parent_levelup. Which lesson the task was
    /// done in is seen only from the lesson name.
    /// </summary>
    public static string FTUE_decor_decor_task_5_complete => "decor_task_5_complete";
    public static string FTUE_decor_decor_task_6_complete => "decor_task_6_complete";
    public static string FTUE_decor_decor_task_7_complete => "decor_task_7_complete";
    public static string FTUE_decor_dera_msg_11_clicked => "dera_msg_11_clicked";
    public static string FTUE_decor_button_play_click => "button_play_click";
    public static string FTUE_decor_dera_msg_13_clicked => "dera_msg_13_clicked";
    public static string FTUE_decor_completed => "completed";
    /// <summary>
    /// This text and the next keep the word decor from the lesson's name, unlike
    /// dera_msg_13_clicked. They also end in click.
    /// </summary>
    public static string FTUE_decor_dera_msg_bucks_click => "decor_dera_msg_bucks_click";
    public static string FTUE_decor_flow_go_click => "decor_flow_go_click";

    /// <summary>
    /// The level is a fixed part of the text, so merging the bag to another level has no step here.
    /// </summary>
    public static string FTUE_parent_levelup_merge_cosmeticbag_level_5 => "merge_cosmeticbag_level_5";
    public static string FTUE_parent_levelup_task_completed_1 => "task_completed_1";
    public static string FTUE_parent_levelup_task_completed_2 => "task_completed_2";
    public static string FTUE_parent_levelup_task_completed_3 => "task_completed_3";
    public static string FTUE_parent_levelup_room_notification_appear => "room_notification_appear";
    public static string FTUE_parent_levelup_room_notification_click => "room_notification_click";
    /// <summary>
    /// Pins 5 to 7 appear in FTUE_decor as well. The text for pin 5 is the same in both lessons,
    /// but pin 6 is decor_pin_6_click here and decor_pi6_5_click there, so a comparison of the two
    /// lessons needs both spellings.
    /// </summary>
    public static string FTUE_parent_levelup_decor_pin_5_click => "decor_pin_5_click";
    public static string FTUE_parent_levelup_decor_task_5_complete => "decor_task_5_complete";
    public static string FTUE_parent_levelup_decor_pin_6_click => "decor_pin_6_click";
    public static string FTUE_parent_levelup_decor_task_6_complete => "decor_task_6_complete";
    public static string FTUE_parent_levelup_decor_pin_7_click => "decor_pin_7_click";
    public static string FTUE_parent_levelup_decor_task_7_complete => "decor_task_7_complete";

    /// <summary>
    /// The text is complete, without the d that most closing steps have. Its prefix, FTUE_parent,
    /// is no lesson of its own in TutorialName, where the names go on with levelup, new or upgrade.
    /// </summary>
    public static string FTUE_parent_complete => "complete";

    /// <summary>
    /// As with the bag in FTUE_parent_levelup, the level belongs to the text itself: only level 4
    /// of the purse has a step.
    /// </summary>
    public static string FTUE_parent_new_merge_purse_level_4 => "merge_purse_level_4";
    public static string FTUE_parent_new_zudo_msg_1_clicked => "zudo_msg_1_clicked";
    /// <summary>
    /// The tap on the info bar and the closing of the popup are two steps, which lets reports show
    /// how many players opened the one and never got past the other.
    /// </summary>
    public static string FTUE_parent_new_infobar_clicked => "infobar_clicked";
    public static string FTUE_parent_new_infopopup_closed => "infopopup_closed";
    /// <summary>
    /// The pins go on from the 7 reached in the earlier lessons and don't start again at 1, so the
    /// texts for 8, 9 and 10 are found in this group only.
    /// </summary>
    public static string FTUE_parent_new_decor_pin_8_click => "decor_pin_8_click";
    public static string FTUE_parent_new_decor_task_8_complete => "decor_task_8_complete";
    public static string FTUE_parent_new_decor_pin_9_click => "decor_pin_9_click";
    public static string FTUE_parent_new_decor_task_9_complete => "decor_task_9_complete";
    public static string FTUE_parent_new_decor_pin_10_click => "decor_pin_10_click";
    public static string FTUE_parent_new_decor_task_10_complete => "decor_task_10_complete";
    public static string FTUE_parent_new_completed => "completed";

    /// <summary>
    /// The group has two taps and no closing step. The text button_go_clicked is shared with
    /// FTUE_park_1 and FTUE_park_2.
    /// </summary>
    public static string FTUE_merge_todo_mission_element_clicked => "mission_element_clicked";
    public static string FTUE_merge_todo_button_go_clicked => "button_go_clicked";

    /// <summary>
    /// Both texts are also used by the Tiktok steps, so the lesson name has to go with them.
    /// </summary>
    public static string FTUE_linear_flow_decor_dera_msg_1_clicked => "dera_msg_1_clicked";
    public static string FTUE_linear_flow_decor_dera_msg_2_clicked => "dera_msg_2_clicked";

    /// <summary>
    /// Message 1 has a step for being shown and one for being tapped, while messages 2 to 4 have
    /// only the tap. The share of players who saw a message but didn't tap it can be worked out for
    /// the first one alone.
    /// </summary>
    public static string Tiktok_dera_msg_1_showed => "dera_msg_1_showed";
    public static string Tiktok_dera_msg_1_clicked => "dera_msg_1_clicked";
    public static string Tiktok_button_home_click => "button_home_click";
    public static string Tiktok_button_tiktok_click => "button_tiktok_click";
    public static string Tiktok_loading_started => "loading_started";
    public static string Tiktok_loading_completed => "loading_completed";
    public static string Tiktok_dera_msg_2_clicked => "dera_msg_2_clicked";
    public static string Tiktok_dera_msg_3_clicked => "dera_msg_3_clicked";
    public static string Tiktok_dera_msg_4_clicked => "dera_msg_4_clicked";
    /// <summary>
    /// The lesson's part is dropped once and the second tiktok stays, as with decor in FTUE_decor.
    /// </summary>
    public static string Tiktok_tiktok_animation_selected => "tiktok_animation_selected";
    public static string Tiktok_tiktok_animation_completed => "tiktok_animation_completed";
    public static string Tiktok_completed => "completed";

    /// <summary>
    /// Triggered and completed open and close many of the later groups with the same texts. They
    /// show how many players finished a lesson only when they are grouped by lesson name first.
    /// </summary>
    public static string Menu_wardrobe_triggered => "triggered";
    public static string Menu_wardrobe_zudo_msg_1_clicked => "zudo_msg_1_clicked";
    public static string Menu_wardrobe_zudo_msg_2_clicked => "zudo_msg_2_clicked";
    public static string Menu_wardrobe_completed => "completed";

    public static string Merge_storage_triggered => "triggered";
    public static string Merge_storage_completed => "completed";
    /// <summary>
    /// The message steps keep the whole member name in lower case, while triggered and completed
    /// above drop Merge_storage. Searching for texts that begin with merge_storage finds the
    /// message but neither the start nor the end.
    /// </summary>
    public static string Merge_storage_message_showed => "merge_storage_message_showed";
    public static string Merge_storage_message_closed => "merge_storage_message_closed";

    public static string Merge_reward_triggered => "triggered";
    public static string Merge_reward_reward_collected => "reward_collected";
    public static string Merge_reward_completed => "completed";

    public static string Merge_noenergy_triggered => "triggered";
    public static string Merge_noenergy_energy_popup_showed => "energy_popup_showed";
    public static string Merge_noenergy_completed => "completed";

    public static string Merge_parent_triggered => "triggered";
    public static string Merge_parent_zudo_msg_1_clicked => "zudo_msg_1_clicked";
    /// <summary>
    /// The text is skip_clicked here but button_skip_clicked in the bubble and lootbox lessons, so
    /// counting skips over all lessons takes both.
    /// </summary>
    public static string Merge_parent_skip_clicked => "skip_clicked";
    public static string Merge_parent_completed => "completed";

    public static string Merge_bubble_triggered => "triggered";
    public static string Merge_bubble_token_bubble_selected => "token_bubble_selected";
    public static string Merge_bubble_button_skip_clicked => "button_skip_clicked";
    public static string Merge_bubble_completed => "completed";

    public static string Merge_lootbox_triggered => "triggered";
    public static string Merge_lootbox_token_lootbox_selected => "token_lootbox_selected";
    public static string Merge_lootbox_button_open_clicked => "button_open_clicked";
    /// <summary>
    /// Opening the box and skipping have texts of their own, so reports can tell which of the two
    /// the player tapped.
    /// </summary>
    public static string Merge_lootbox_button_skip_clicked => "button_skip_clicked";
    public static string Merge_lootbox_completed => "completed";

    /// <summary>
    /// From here to the daily task only Merge_ is dropped, so the text itself still says what it is
    /// about: Merge_boxes_triggered gives boxes_triggered, not triggered.
    /// </summary>
    public static string Merge_collect_reward_collect_click => "collect_reward_collect_click";
    public static string Merge_collect_reward_merged => "collect_reward_merged";

    public static string Merge_boxes_triggered => "boxes_triggered";
    public static string Merge_boxes_completed => "boxes_completed";

    /// <summary>
    /// This text has box in the singular. A search for texts that begin with boxes_ misses it, yet
    /// takes in the boxes_two_fields texts below.
    /// </summary>
    public static string Merge_box_unlock_clicked => "box_unlock_clicked";

    public static string Merge_boxes_two_fields_triggered => "boxes_two_fields_triggered";
    public static string Merge_boxes_two_fields_speech_clicked => "boxes_two_fields_speech_clicked";
    public static string Merge_boxes_two_fields_swiped => "boxes_two_fields_swiped";
    public static string Merge_boxes_two_fields_unlock_clicked => "boxes_two_fields_unlock_clicked";
    public static string Merge_boxes_two_fields_completed => "boxes_two_fields_completed";

    public static string Merge_daily_task_triggered => "daily_task_triggered";
    public static string Merge_daily_task_clicked => "daily_task_clicked";
    public static string Merge_daily_task_zudo_msg_clicked => "daily_task_zudo_msg_clicked";
    public static string Merge_daily_task_completed => "daily_task_completed";

    public static string Menu_house_page_showed => "house_page_showed";
    /// <summary>
    /// The first message has steps for being prepared, shown and clicked, which can show where it
    /// got stuck. The later ones have clicks only. Here too only the first word, Menu_, is left out
    /// of the text.
    /// </summary>
    public static string Menu_house_dera_msg_prepare_1 => "house_dera_msg_prepare_1";
    public static string Menu_house_dera_msg_show_1 => "house_dera_msg_show_1";
    public static string Menu_house_dera_msg_click_1 => "house_dera_msg_click_1";
    public static string Menu_house_dera_msg_click_2 => "house_dera_msg_click_2";
    public static string Menu_house_dera_msg_click_3 => "house_dera_msg_click_3";
    public static string Menu_house_dera_msg_click_4 => "house_dera_msg_click_3";
    public static string Menu_house_play_click => "house_play_click";

    /// <summary>
    /// These messages have a counter of their own that starts again at 1. The word merge in the
    /// text keeps them apart from house_dera_msg_click_1 and house_dera_msg_click_2.
    /// </summary>
    public static string Menu_house_merge_dera_msg_click_1 => "house_merge_dera_msg_click_1";
    public static string Menu_house_merge_dera_msg_click_2 => "house_merge_dera_msg_click_2";

    /// <summary>
    /// Merge_new_parent_merged at the end of the class adds the step for a merge, with the level in
    /// its text and the same new_parent beginning as this group.
    /// </summary>
    public static string Merge_new_parent_triggered => "new_parent_triggered";
    public static string Merge_new_parent_reward_clicked => "new_parent_reward_clicked";
    public static string Merge_new_parent_msg_click => "new_parent_msg_click";
    public static string Merge_new_parent_infobar_clicked => "new_parent_infobar_clicked";
    public static string Merge_new_parent_infopopup_closed => "new_parent_infopopup_closed";
    public static string Merge_new_parent_completed => "new_parent_completed";

    /// <summary>
    /// The member names are written Butterfly_event, but the lesson in TutorialName is
    /// ButterflyEvent. The lesson's name can't be taken from the member name by cutting off the
    /// end.
    /// </summary>
    public static string Butterfly_event_triggered => "triggered";
    public static string Butterfly_event_begin_button_clicked => "begin_button_clicked";
    public static string Butterfly_event_play_button_clicked => "play_button_clicked";
    public static string Butterfly_event_first_dialog_clicked => "first_dialog_clicked";
    public static string Butterfly_event_flow_play_button_clicked => "flow_play_button_clicked";
    public static string Butterfly_event_completed => "completed";

    public static string Butterfly_event_leaderboard_triggered => "triggered";
    public static string Butterfly_event_leaderboard_task_slot_clicked => "task_slot_clicked";
    /// <summary>
    /// The same text is returned for the cup event's leaderboard below, so only the lesson name
    /// tells which of the two the name was confirmed in.
    /// </summary>
    public static string Butterfly_event_leaderboard_change_name_ok_button_clicked => "change_name_ok_button_clicked";
    public static string Butterfly_event_leaderboard_top_places_dialog_clicked => "top_places_dialog_clicked";
    public static string Butterfly_event_leaderboard_player_place_dialog_clicked => "player_place_dialog_clicked";
    public static string Butterfly_event_leaderboard_completed => "completed";

    public static string Champions_cup_event_triggered => "triggered";
    public static string Champions_cup_event_completed => "completed";

    public static string Champions_cup_event_leaderboard_change_name_ok_button_clicked => "change_name_ok_button_clicked";

    /// <summary>
    /// All four texts keep auto_parent, so they stay distinct from the plain triggered and
    /// completed of other lessons even without the lesson name.
    /// </summary>
    public static string AutoParent_triggered => "auto_parent_triggered";
    public static string AutoParent_message_showed => "auto_parent_message_showed";
    public static string AutoParent_message_closed => "auto_parent_message_closed";
    public static string AutoParent_completed => "auto_parent_completed";

    /// <summary>
    /// The four texts are the same as those of Merge_bubble. If both kinds of bubble were reported
    /// under one lesson name, they could no longer be told apart.
    /// </summary>
    public static string Merge_firework_bubble_triggered => "triggered";
    public static string Merge_firework_bubble_token_bubble_selected => "token_bubble_selected";
    public static string Merge_firework_bubble_button_skip_clicked => "button_skip_clicked";
    public static string Merge_firework_bubble_completed => "completed";

    public static string Battle_pass_triggered => "triggered";
    public static string Battle_pass_begin_button_clicked => "begin_button_clicked";
    public static string Battle_pass_free_reward_collected => "free_reward_collected";
    public static string Battle_pass_rewards_dialog_clicked => "rewards_dialog_clicked";
    public static string Battle_pass_tasks_dialog_clicked => "tasks_dialog_clicked";
    public static string Battle_pass_golden_ticket_dialog_clicked => "golden_ticket_dialog_clicked";
    public static string Battle_pass_activate_button_clicked => "activate_button_clicked";
    public static string Battle_pass_completed => "completed";

    public static string Field_sorting_triggered => "triggered";
    /// <summary>
    /// The first and the third speech have a step for the tap, with the tap on the sort button
    /// listed between them. There is no text for a second speech.
    /// </summary>
    public static string Field_sorting_first_speech_clicked => "first_speech_clicked";
    public static string Field_sorting_sort_button_clicked => "sort_button_clicked";
    public static string Field_sorting_third_speech_clicked => "third_speech_clicked";
    public static string Field_sorting_completed => "completed";

    /// <summary>
    /// This group opens with started where most others have triggered. Its message has three steps,
    /// for being shown, clicked and closed.
    /// </summary>
    public static string MergeChallenge_started => "merge_challenge_started";
    public static string MergeChallenge_message_showed => "merge_challenge_message_showed";
    public static string MergeChallenge_message_clicked => "merge_challenge_message_clicked";
    public static string MergeChallenge_message_closed => "merge_challenge_message_closed";
    public static string MergeChallenge_completed => "merge_challenge_completed";

    public static string TokenRecycler_triggered => "token_recycler_triggered";
    /// <summary>
    /// The text says shown, while the other lessons say showed. A search for message_showed leaves
    /// this lesson out.
    /// </summary>
    public static string TokenRecycler_message_shown => "token_recycler_message_shown";
    public static string TokenRecycler_message_closed => "token_recycler_message_closed";
    public static string TokenRecycler_completed => "token_recycler_completed";

    public static string Shop_triggered => "shop_triggered";
    public static string Shop_button_clicked => "shop_button_clicked";
    public static string Shop_reward_collected => "shop_reward_collected";
    public static string Shop_completed => "shop_completed";

    public static string AdditionalGrid_triggered => "additional_grid_triggered";
    public static string AdditionalGrid_completed => "additional_grid_completed";

    /// <summary>
    /// The text merge_challenge_started of the MergeChallenge lesson also begins with
    /// merge_challenge_start. To find only this lesson by prefix, include the underscore after
    /// start.
    /// </summary>
    public static string MergeChallengeStart_triggered => "merge_challenge_start_triggered";
    public static string MergeChallengeStart_completed => "merge_challenge_start_completed";

    /// <summary>
    /// The text keeps menu_, which the Menu_house and Menu_wardrobe steps drop.
    /// </summary>
    public static string Menu_dialogue_zudo_msg_click_1 => "menu_dialogue_zudo_msg_click_1";

    /// <summary>
    /// The number goes into the middle: 3 gives tutorial_click_3_complete, the same as the property
    /// for click 3. The range isn't checked, so 7 gives a text that no property has.
    /// </summary>
    public static string FTUE_merge_tutorial_click_complete(int click) => $"tutorial_click_{click}_complete";
    /// <summary>
    /// The level comes last: 2 gives new_parent_merged_2. Each level is a step of its own in
    /// reports, so a total over all levels has to add them up.
    /// </summary>
    public static string Merge_new_parent_merged(int level) => $"new_parent_merged_{level}";
    /// <summary>
    /// The count comes last here, unlike in the click steps of FTUE_merge: 3 gives
    /// new_parent_click_complete_3.
    /// </summary>
    public static string FTUE_new_parent_click_complete(int count) => $"new_parent_click_complete_{count}";
    /// <summary>
    /// The id comes first and unchanged, so bag_1 gives bag_1_zudo_msg_showed. A null or empty id
    /// raises no error and leaves a text that begins with the underscore. Renaming an id splits its
    /// history in reports.
    /// </summary>
    public static string NewParentPiece_zudo_msg_showed(string tokenId) => $"{tokenId}_zudo_msg_showed";
    public static string NewParentPiece_zudo_msg_clicked(string tokenId) => $"{tokenId}_zudo_msg_clicked";
    public static string NewParentPiece_button_home_click(string tokenId) => $"{tokenId}_button_home_click";
    public static string NewParentPiece_button_play_click(string tokenId) => $"{tokenId}_button_play_click";
    /// <summary>
    /// An id followed by _completed is also what the task and preset methods of SideDropUpgrade
    /// return. Equal ids give equal texts, which only the lesson name then keeps apart.
    /// </summary>
    public static string NewParentPiece_completed(string tokenId) => $"{tokenId}_completed";
    /// <summary>
    /// The type is taken as a string, whereas TutorialName.NewParentPiece takes a TokenType. The
    /// caller decides on the spelling and has to use the same one for the completed step, or the
    /// two won't pair up.
    /// </summary>
    public static string SideDropUpgrade_triggered(string tokenType) => $"{tokenType}_upgrade_triggered";
    public static string SideDropUpgrade_preset_setted(string presetId) => $"{presetId}_setted";
    public static string SideDropUpgrade_task_completed(string taskId) => $"{taskId}_completed";
    /// <summary>
    /// Builds its text in the same way as the task method above, so a preset and a task with the
    /// same id would be one step in reports. Ids have to differ between the two kinds.
    /// </summary>
    public static string SideDropUpgrade_preset_completed(string presetId) => $"{presetId}_completed";
    /// <summary>
    /// The word upgrade keeps the end of the whole upgrade apart from that of a task or preset: Bag
    /// gives Bag_upgrade_completed, not Bag_completed.
    /// </summary>
    public static string SideDropUpgrade_completed(string tokenType) => $"{tokenType}_upgrade_completed";
}
