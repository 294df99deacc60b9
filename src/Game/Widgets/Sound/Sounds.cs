/*
 * Maps sound names to clips, grouped into nested classes that only organise the names. Each
 * property passes a fixed id to SoundResources.Get whenever it is read, and this class keeps no
 * clip itself. The result can be null, which the extension methods PlaySound, PlayMusic and
 * PlayAmbient accept, so a call such as Sounds.UI.buy.PlaySound() needs no check. The id alone
 * selects the sound: a property can be renamed or moved freely once its callers follow, but a
 * mistyped id still compiles.
 */
namespace Lumora;

/// <summary>All sounds by name. The ids are those of the asset "Sounds", so a new sound needs a line here and one there.</summary>
public static class Sounds
{
    /// <summary>
    /// The ids are signed integers without an order, so a negative one such as -400995810 is as
    /// valid as a positive one. Copy them with their sign, and do not derive one from its
    /// neighbour.
    /// </summary>
    public static class UI
    {
        public static SoundClip? base_icone_close => SoundResources.Get(1839655460);
        public static SoundClip? base_icone_open => SoundResources.Get(-400995810);
        public static SoundClip? continue_count => SoundResources.Get(-1344308258);
        public static SoundClip? crystal_count => SoundResources.Get(-643819459);
        public static SoundClip? crystal_fly => SoundResources.Get(-552357310);
        public static SoundClip? crystal_window_open => SoundResources.Get(1986562220);
        /// <summary>
        /// Listed here and not in Home, although its name begins like home_hero_wood_step_loop
        /// there. The class is part of the path that callers write, so moving it breaks them at
        /// compile time but leaves the sound the same.
        /// </summary>
        public static SoundClip? home_hero_select_skin => SoundResources.Get(-2007726502);
        public static SoundClip? shop_open => SoundResources.Get(1339417909);
        public static SoundClip? window_messenger_open => SoundResources.Get(-721096126);
        public static SoundClip? window_settings_close => SoundResources.Get(1792690763);
        public static SoundClip? window_settings_open => SoundResources.Get(-1560041299);
        public static SoundClip? buy => SoundResources.Get(1894901458);
        public static SoundClip? jingle_win => SoundResources.Get(-334783048);
        public static SoundClip? level_up => SoundResources.Get(-1682457476);
        public static SoundClip? followers_blasts => SoundResources.Get(-2081778516);
        public static SoundClip? followers_counter_on_top => SoundResources.Get(-1056717293);
        public static SoundClip? followers_goes_up => SoundResources.Get(512388776);
        public static SoundClip? gift_box_appear => SoundResources.Get(169248020);
        public static SoundClip? prize_flies_out => SoundResources.Get(346908417);
        public static SoundClip? prize_fly => SoundResources.Get(141056901);
        public static SoundClip? prize_jump => SoundResources.Get(1750233431);
        public static SoundClip? prize_box_open => SoundResources.Get(1824297900);
    }

    public static class Click
    {
        /// <summary>
        /// SoundManager.Init reads this clip and prepares it before the first tap. Prepare is
        /// called on the clip itself, so Init tests for null first, unlike callers that only play
        /// it. The lower-case name also matters: C# does not let a member have the same name as its
        /// enclosing class, Click.
        /// </summary>
        public static SoundClip? click => SoundResources.Get(230129692);
        public static SoundClip? click_play => SoundResources.Get(1661998778);
    }

    public static class Home
    {
        /// <summary>
        /// The ending of the name does not make the clip repeat. PlaySound has loop = false by
        /// default, so a caller that wants repetition must pass loop: true and keep the returned
        /// Audio, for example to hand it to ReleaseAudio later.
        /// </summary>
        public static SoundClip? home_hero_wood_step_loop => SoundResources.Get(-349525253);
        public static SoundClip? home_theme_2 => SoundResources.Get(1799167092);
        public static SoundClip? location_move => SoundResources.Get(-978564648);
        public static SoundClip? location_slide_lock => SoundResources.Get(-853356413);
        public static SoundClip? location_slide_open => SoundResources.Get(-287455191);
        public static SoundClip? unlock_area => SoundResources.Get(-2113441934);
        /// <summary>
        /// As with the other loop clip, repetition is the caller's choice: PlaySound plays it once
        /// unless loop is true, while PlayMusic and PlayAmbient repeat by default.
        /// </summary>
        public static SoundClip? locked_area_loop => SoundResources.Get(2023272877);
        public static SoundClip? green_check_done => SoundResources.Get(972644293);
        public static SoundClip? room_sweep => SoundResources.Get(-730155408);
        public static SoundClip? room_furnish => SoundResources.Get(1408862211);
    }

    public static class Choices
    {
        /// <summary>
        /// The two answers are separate properties, so the caller picks one by its own condition;
        /// nothing here takes a bool.
        /// </summary>
        public static SoundClip? answer_false => SoundResources.Get(1549583180);
        public static SoundClip? answer_true => SoundResources.Get(1801954956);
    }

    public static class Merge
    {
        public static SoundClip? board_full => SoundResources.Get(-1103025524);
        public static SoundClip? cancel => SoundResources.Get(2014212280);
        public static SoundClip? delete => SoundResources.Get(336251213);
        public static SoundClip? sell_item => SoundResources.Get(385277914);
        public static SoundClip? m_box_break => SoundResources.Get(-1145267524);
        public static SoundClip? m_buy_crystal => SoundResources.Get(-395621836);
        public static SoundClip? m_money_app => SoundResources.Get(1580681986);
        public static SoundClip? m_move_no => SoundResources.Get(-100691011);
        public static SoundClip? m_obj_add => SoundResources.Get(-1414526316);
        public static SoundClip? m_obj_click => SoundResources.Get(-1757579481);
        /// <summary>
        /// This clip and the two that extend its name have unrelated ids. If one of them is
        /// missing, its property does not fall back to another, and PlaySound then plays nothing
        /// and returns null.
        /// </summary>
        public static SoundClip? m_obj_collect => SoundResources.Get(1347198715);
        public static SoundClip? m_obj_collect_rich => SoundResources.Get(-1016402701);
        public static SoundClip? m_obj_collect_true => SoundResources.Get(26862269);
        public static SoundClip? m_obj_drop => SoundResources.Get(-1185968163);
        public static SoundClip? m_obj_false => SoundResources.Get(101113143);
        public static SoundClip? m_obj_hint => SoundResources.Get(-40072788);
        public static SoundClip? m_obj_light => SoundResources.Get(1188162032);
        public static SoundClip? m_obj_take => SoundResources.Get(-24648572);
        public static SoundClip? m_text_no_charges_app => SoundResources.Get(822291802);
        public static SoundClip? merge_music => SoundResources.Get(2087673367);
        public static SoundClip? m_click_empty => SoundResources.Get(1284936470);
        public static SoundClip? m_click_blocked => SoundResources.Get(1479927459);
        public static SoundClip? energy_burst_tap => SoundResources.Get(-1636625634);
        public static SoundClip? object_land => SoundResources.Get(-1523688195);
        public static SoundClip? scissors_use => SoundResources.Get(-1780052525);
        public static SoundClip? tap_highlighted => SoundResources.Get(796620109);
        /// <summary>
        /// The numbered clips up to merge_08 have no lookup by number, and their ids follow no
        /// sequence: merge_01 is -182189956 and merge_02 is 1814909382. Code that starts from a
        /// number has to map it to a property and decide what happens outside 1 to 8.
        /// </summary>
        public static SoundClip? merge_01 => SoundResources.Get(-182189956);
        public static SoundClip? merge_02 => SoundResources.Get(1814909382);
        public static SoundClip? merge_03 => SoundResources.Get(455762256);
        public static SoundClip? merge_04 => SoundResources.Get(-2058423053);
        public static SoundClip? merge_05 => SoundResources.Get(-230046619);
        public static SoundClip? merge_06 => SoundResources.Get(1799394783);
        public static SoundClip? merge_07 => SoundResources.Get(474457417);
        public static SoundClip? merge_08 => SoundResources.Get(-1929856808);
    }

    /// <summary>
    /// Membership in this class does not decide how a clip is played. That depends on the method
    /// called on it: PlayMusic repeats and crossfades over one second by default, while PlaySound
    /// does neither. Clips named as themes or music also stand in Home and Merge.
    /// </summary>
    public static class Music
    {
        public static SoundClip? results_theme => SoundResources.Get(1755680879);
    }

    /// <summary>
    /// The prefixes change_ and happy_ only group the names. No member returns a random or next
    /// clip of a group, so a clip added here is not heard until a caller names it.
    /// </summary>
    public static class Nola
    {
        public static SoundClip? change_applause => SoundResources.Get(-808783998);
        public static SoundClip? change_dance => SoundResources.Get(-545317705);
        public static SoundClip? change_playful => SoundResources.Get(2024619008);
        public static SoundClip? change_show_off => SoundResources.Get(-282328262);
        public static SoundClip? change_think => SoundResources.Get(-1781628560);
        public static SoundClip? choose_look => SoundResources.Get(1602935720);
        public static SoundClip? happy_applause => SoundResources.Get(-506625495);
        public static SoundClip? happy_shy => SoundResources.Get(-652682762);
        public static SoundClip? happy_win => SoundResources.Get(1155122604);
        public static SoundClip? happy_yeah => SoundResources.Get(538092153);
    }
}
