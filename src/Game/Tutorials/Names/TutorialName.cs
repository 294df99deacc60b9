/*
 * Holds the texts that stand for lessons in reports, as compile-time constants, and builds one
 * more kind of lesson name from a token type. Being constants, they can serve as case labels or
 * attribute arguments, and the compiler copies their values into the code that uses them. The
 * class keeps no state and needs no order of calls. TutorialStepName supplies the texts of steps,
 * several of which recur from lesson to lesson, so the lesson name is what tells them apart.
 */
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The names of lessons in reports. They never change, because past reports are compared with new ones.</summary>
public static class TutorialName
{
    public const string APP_init = "APP_init";
    public const string FTUE_opening_1 = "FTUE_opening_1";
    public const string FTUE_episode_1 = "FTUE_episode_1";
    public const string FTUE_episode_2 = "FTUE_episode_2";
    public const string FTUE_opening_2 = "FTUE_opening_2";
    public const string FTUE_merge = "FTUE_merge";
    public const string FTUE_merge_house = "FTUE_merge_house";
    public const string FTUE_merge_parent = "FTUE_merge_parent";
    public const string FTUE_house = "FTUE_house";
    public const string FTUE_park_1 = "FTUE_park_1";
    public const string FTUE_park_2 = "FTUE_park_2";
    public const string FTUE_decor = "FTUE_decor";
    public const string FTUE_parent_levelup = "FTUE_parent_levelup";
    public const string FTUE_parent_new = "FTUE_parent_new";
    public const string FTUE_park_3 = "FTUE_park_3";
    public const string FTUE_merge_todo = "FTUE_merge_todo";
    public const string FTUE_linear_flow_decor = "FTUE_linear_flow_decor";
    public const string FTUE_parent_upgrade = "FTUE_parent_upgrade";
    public const string Tiktok = "Tiktok";
    public const string Menu_wardrobe = "Menu_wardrobe";
    public const string Merge_storage = "Merge_storage";
    public const string Merge_reward = "Merge_reward";
    public const string Merge_noenergy = "Merge_noenergy";
    public const string Merge_parent = "Merge_parent";
    public const string Merge_bubble = "Merge_bubble";
    public const string Merge_lootbox = "Merge_lootbox";
    public const string Merge_boxes_unlock = "Merge_boxes_unlock";
    public const string Merge_daily_task = "Merge_daily_task";
    public const string Merge_3 = "Merge_3";
    /// <summary>
    /// Gives the same text as Merge_3, so whatever is reported under either constant lands under
    /// one lesson. The two can't both be case labels in one switch, because their values are equal.
    /// </summary>
    public const string Merge_3_Merge = "Merge_3";
    public const string SideDropUpgrade = "SideDropUpgrade";
    public const string AutoParent = "AutoParent";
    public const string ButterflyEvent = "ButterflyEvent";
    public const string ButterflyEventLeaderboard = "ButterflyEventLeaderboard";
    public const string BattlePass = "BattlePass";
    public const string FieldSorting = "FieldSorting";
    public const string MergeChallenge = "MergeChallenge";
    public const string TokenRecycler = "TokenRecycler";
    public const string Shop = "Shop";
    public const string ChampionsCupEvent = "ChampionsCupEvent";
    public const string AdditionalGrid = "AdditionalGrid";
    public const string MergeChallengeStart = "MergeChallengeStart";
    public const string Dialogue = "Dialogue";

    /// <summary>
    /// The text form of tokenType goes between the fixed parts, so a type that prints as Bag gives
    /// New_Bag_parent_piece. Renaming a type in code can therefore change the lesson's name in
    /// reports.
    /// </summary>
    public static string NewParentPiece(TokenType tokenType) => $"New_{tokenType}_parent_piece";
}
