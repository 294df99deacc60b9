/*
 * Builds the buttons of the debug menu, each a DebugEntry that pairs an action with an optional
 * function returning its present state. DebugMenu reads the list once, when it is created, and
 * evaluates the labels again whenever it shows a page, so the states stay current although the
 * list itself does not. The actions work directly on the game's managers, its clock and the debug
 * switches. Tools with a choice of their own stand in classes such as DebugLessons and
 * DebugTrends, where one button moves the choice on and the next ones act on it.
 */
using Lumora.Data;
using Lumora.Events;
using Lumora.Merge;
using Lumora.Meta;
using Velmoran.AssetManagement;
using static Lumora.DebugEntry;

namespace Lumora;

/// <summary>Lists the entries of the debug menu, in the order shown. The entries of an event stand in its <see cref="LiveEvent"/>.</summary>
public static class DebugEntries
{
    /// <summary>
    /// Each read builds a new array, with the calendar runs and live events known at that moment.
    /// Entries with an empty action only show a state, and pressing them just refreshes the page.
    /// With ClosesMenu the action waits until the menu has gone, which matters to the entry that
    /// hides the UI, as it turns off the camera of the message boxes too. A story's id must contain
    /// an underscore, because the label shows what follows the first one: "a_b_c" becomes "b_c".
    /// </summary>
    public static DebugEntry[] All =>
    [
        Gift(1000, Currency.Bucks),
        Gift(100, Currency.Gems),
        Gift(10, Currency.Stars),
        Gift(100, Currency.Energy),
        Gift(100, Currency.Likes),
        Gift(100, Currency.BPPoint),
        Gift(50, Currency.EventEnergy),
        Gift(10, Currency.EventExp),
        new("Chat with all emotions", static () => DebugChat.Run().Forget(), ClosesMenu: true),
        new("Hide UI until F1", () => DebugVariables.ShowUI = false, ClosesMenu: true),
        Switch("Show DebugState", () => DebugState.IsShown, isOn => DebugState.IsEnabled = isOn),
        Switch("Frame rate", () => FpsMeter.Show, isOn => FpsMeter.Show = isOn),
        Switch("Tutorial steps", () => TutorialStepDebugView.IsEnabled, isOn => TutorialStepDebugView.IsEnabled = isOn),
        Switch("Download queue", () => BackgroundContentDownloaderDebugGUI.Show, isOn => BackgroundContentDownloaderDebugGUI.Show = isOn),
        new("Source trouble", static () => DebugVariables.Trouble = After(DebugVariables.Trouble), () => DebugVariables.Trouble.ToString()),
        new("Next purchase", static () => DebugVariables.NextPurchase = After(DebugVariables.NextPurchase), () => DebugVariables.NextPurchase.ToString()),
        Switch("Rewarded videos", () => DebugConfig.ShowReward, isOn => DebugConfig.ShowReward = isOn),
        Switch("Interstitials", () => DebugConfig.ShowInterstitial, isOn => DebugConfig.ShowInterstitial = isOn),
        Switch("Banner", () => DebugConfig.ShowBanner, isOn => DebugConfig.ShowBanner = isOn),
        Switch("Analytics log", () => DebugConfig.EnableAnalyticsLog, isOn => DebugConfig.EnableAnalyticsLog = isOn),
        new("Last reports", static () => ReportsDebugView.Show = !ReportsDebugView.Show, static () => ReportsDebugView.Show ? "on" : "off", ClosesMenu: true),
        Switch("Slots on orders", () => TaskListElement.EnabledDebug, isOn => TaskListElement.EnabledDebug = isOn),
        Switch("Order log", () => TaskGenerationSystem.DebugLogger.IsVerbose, isOn => TaskGenerationSystem.DebugLogger.IsVerbose = isOn),
        new("Daily reward: next day", static () => DailyRewardDataManager.AddDebugDays(1)),
        new("A day on", static () => Clock.SetUtcNow(Clock.UtcNow.AddDays(1)), static () => $"{Clock.Now:d}"),
        new("To the season's end or start", static () => Clock.SetUtcNow(Clock.UtcNow + BattlePassDataManager.Timer.TimeLeft), static () => BattlePassDataManager.Timer.TimeLeft.ToTimerText()),
        .. CalendarConfig.EventsDates.Select(static run => new DebugEntry($"Calendar: {run.Id}", static () => { }, () => NextRun(run.Id))),
        .. LiveEvent.All.SelectMany(static known => known.DebugEntries),
        new("Complete mission", MissionsDataManager.CompleteCurrentMissionDebug),
        new("Complete chapter", MissionsDataManager.CompleteCurrentChapterDebug),
        new("Migrate at next start", Version.ResetMigration),
        new("Lesson now", static () => { }, static () => DebugLessons.Running),
        new("Lesson", DebugLessons.ChooseNext, static () => $"{DebugLessons.Chosen}"),
        new("Forget it, arm it again", DebugLessons.Rearm),
        Switch("Keep it open", static () => DebugLessons.IsKept, static isOn => DebugLessons.IsKept = isOn),
        new("Complete all but the kept", DebugLessons.CompleteOthers),
        new("Story", DebugStories.ChooseNext, static () => DebugStories.Chosen.Split('_', 2)[1]),
        new("Play that story", DebugStories.Play, ClosesMenu: true),
        new("+1 trend ticket", DebugTrends.GainTicket),
        new("Trend", DebugTrends.ChooseNext, static () => DebugTrends.Chosen),
        new("Ask about that trend", DebugTrends.Play, ClosesMenu: true),
        new("Reminders to come", static () => DebugReminders.IsShown ^= true, static () => DebugReminders.IsShown ? "on" : "off", ClosesMenu: true),
    ];

    /// <summary>
    /// The label comes from the same two values that are paid out, such as "+100 Gems". The menu
    /// stays open, so the gift can be taken repeatedly.
    /// </summary>
    private static DebugEntry Gift(int amount, Currency currency) =>
        new($"+{amount} {currency}", () => PlayerDataManager.Receive(amount, currency, GamePlacement.Setup, CurrencyBarUpdateType.Apply));

    /// <summary>
    /// Needs both dates, and shows "none" as soon as one of them cannot be found.
    /// </summary>
    private static string NextRun(string eventId) =>
        CalendarConfig.TryGetStartDate(eventId, TimeSpan.Zero, out var start) && CalendarConfig.TryGetEndDate(eventId, TimeSpan.Zero, out var end) ? $"{start:d} to {end:d}" : "none";

    /// <summary>
    /// Takes the first declared value greater than the given one, as GetValues returns them in
    /// ascending order. Past the greatest it falls back to default, which is 0, so values 0, 1 and
    /// 2 go round as 0, 1, 2, 0.
    /// </summary>
    private static T After<T>(T value) where T : struct, Enum => Enum.GetValues<T>().FirstOrDefault(next => next.CompareTo(value) > 0);
}
