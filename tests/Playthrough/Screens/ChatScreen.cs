using Lumora.Data;
using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class ChatScreen : KnownScreen<ChatPage>
{
    public override async Task Show(Tour tour)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.EpisodesRewind);
        // A player in a hurry would skip the answers.
        var isHurried = tour.She.IsHurried;
        tour.She.IsHurried = false;
        StoryManager.RunStory(EpisodeStorage.FindConfig("EpisodeDialogue_1_3")!, -1);
        await tour.Picture<ChatPage>("first");
        var page = BasePage.GetPage<ChatPage>()!;
        await tour.She.PlayUntil(() => page.AnswersPanel.IsShowed);
        await tour.Picture<ChatPage>("two");
        await tour.She.PlayUntil(() => page.AnswersPanel is { IsShowed: true, Items.Count: 3 });
        await tour.Picture<ChatPage>();
        tour.She.IsHurried = isHurried;
    }

    protected override async Task Play(SensiblePlayer she, ChatPage view)
    {
        if (view.AnswersPanel is { IsShowed: true, IsLocked: false } panel)
        {
            var answer = panel.Items.FirstOrDefault(static answer => answer.Data is { IsAd: false, IsWrongLine: false }) ?? panel.Items[0];
            await she.Do(Deeds.Button, "an answer", 2, () => she.Tap(answer), () => !panel.IsShowed);
            return;
        }

        // The player reads a little faster than the phone waits.
        var count = view.ChatView.Count;
        await Wait.RealSeconds(1.5, Game.Running);
        if (view.ChatView.Count == count && view.TapArea.IsActiveAndEnabled)
            await she.Tap(view.TapArea);
    }
}
