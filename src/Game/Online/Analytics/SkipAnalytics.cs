using Lumora.Data;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Online;

/// <summary>What she did not want to watch.</summary>
public static class SkipAnalytics
{
    /// <summary>Before the counter of skips listens: each report says which one it was.</summary>
    public static void Init()
    {
        TikTokGameController.SkipClicked += static (shown, level) => TrackSkip("tiktok", (int)shown, level.Ticket.ID, 0);
        PhoneChatRunner.SkipClicked += static shown => TrackSkip("dialogue", (int)shown, StoryManager.Story?.Id ?? "", 0);
        IntroCartoonStage.SkipClicked += static (shown, episodeId) => TrackSkip("cartoon", (int)shown, episodeId, 0);
        EpisodeTimeScaleManager.RewindClicked += static (shown, count) => TrackSkip("choice", (int)shown, StoryManager.Story?.Id ?? "", count);
    }

    /// <param name="type">What was skipped.</param>
    /// <param name="time">Whole seconds for which she could have skipped it before.</param>
    /// <param name="contentId">The episode's, chat's or ticket's.</param>
    /// <param name="localCounter">Which skip of this episode it is.</param>
    public static void TrackSkip(string type, int time, string contentId, int localCounter) => Analytics.Send(() =>
        Analytics.Event("skip_clicked", time, AnalyticsDataManager.RewindEpisodesCount + 1, contentId, localCounter, 0, Analytics.Context, type));
}
