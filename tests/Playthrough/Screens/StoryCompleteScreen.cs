/*
 * Shows the popup that ends a story twice: once reached by playing an episode, and once opened
 * directly with rewards made up here. Play waits until one of its two ways out is active and taps
 * that one.
 */
using Lumora.Merge;
using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class StoryCompleteScreen : KnownScreen<StoryCompletePopup>
{
    public override async Task Show(Tour tour)
    {
        ChoiceSkinScreen.Run("EpisodeStory_1_1");
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is StoryCompletePopup);
        await tour.Picture<StoryCompletePopup>();
        await tour.She.PlayUntil(static () => !StoryManager.IsRunning);

        var param = new StoryCompletePopup.StoryCompletePopupParams
        {
            RewardAmount = 20,
            RewardCurrency = Currency.Bucks,
            MergeItemsReward = [new(TokenType.Pie, 3), new(TokenType.CoffeeToGo, 4)],
        };
        // No story is running behind this second popup, so claiming the reward has to close it
        // from here.
        param.RewardClaimed += BasePopup.CloseLast;
        await tour.OpenPopup<StoryCompletePopup>("chat", param: param);
    }

    protected override async Task Play(SensiblePlayer she, StoryCompletePopup view)
    {
        await SensiblePlayer.Await("No button leads home", () => view.ButtonOk.Object.Active || view.GetOrNoButtons.NoButton.Object.Active);
        var button = view.ButtonOk.Object.Active ? view.ButtonOk : view.GetOrNoButtons.NoButton;
        // An SDK screen also ends the deed, because it can appear while the popup is still the one
        // in front.
        await she.Do(Deeds.Button, button.Name, 2, () => she.Tap(button), () => SensiblePlayer.Facing != view || Scene.FindFirst<Online.SdkScreen>() != null);
    }
}
