using Lumora.Data;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Online;

/// <summary>Reports when the player skips a part of a story, a film or a chat.</summary>
public static class SkipAnalytics
{
    /// <summary>
    /// Starts the reports about skipping. Must be called before the counter of skips subscribes to the same events, because each report contains the
    /// number of its own skip.
    /// </summary>
    public static void Init()
    {
        TikTokGameController.SkipClicked += static (shown, level) => TrackSkip("tiktok", (int)shown, level.Ticket.ID, 0);
        PhoneChatRunner.SkipClicked += static shown => TrackSkip("dialogue", (int)shown, StoryManager.Story?.Id ?? "", 0);
        IntroCartoonStage.SkipClicked += static (shown, episodeId) => TrackSkip("cartoon", (int)shown, episodeId, 0);
        EpisodeTimeScaleManager.RewindClicked += static (shown, count) => TrackSkip("choice", (int)shown, StoryManager.Story?.Id ?? "", count);
    }

    /// <param name="type">The kind of content that was skipped.</param>
    /// <param name="time">The whole seconds for which the skip button had been visible.</param>
    /// <param name="contentId">The id of the episode, chat or ticket.</param>
    /// <param name="localCounter">The number of this skip within the episode.</param>
    public static void TrackSkip(string type, int time, string contentId, int localCounter) => Analytics.Send(() =>
        Analytics.Event("skip_clicked", time, AnalyticsDataManager.RewindEpisodesCount + 1, contentId, localCounter, 0, Analytics.Context, type));
}
