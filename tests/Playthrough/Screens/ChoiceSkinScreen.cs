using Lumora.Data;
using Lumora.House;
using Lumora.Story;

namespace Lumora.Playthrough;

public sealed class ChoiceSkinScreen : KnownScreen<ChoiceSkinPage>
{
    /// <summary>Runs an episode, with enough bucks for an outfit.</summary>
    public static void Run(string episode)
    {
        PlayerDataManager.Receive(50, Currency.Bucks, GamePlacement.ChoiceSkinPage, CurrencyBarUpdateType.ApplyInstantly);
        StoryManager.RunStory(EpisodeStorage.FindConfig(episode)!, -1);
    }

    public override async Task Show(Tour tour)
    {
        Run("EpisodeStory_3_3");
        await tour.Picture<ChoiceSkinPage>();
        await tour.She.Tap(BasePage.GetPage<ChoiceSkinPage>()!.Panel.OptionButtons[0].PreviewButton);
        await tour.Picture<ChoiceSkinPage>("tried");
        StoryManager.ExitFromEpisode();
        await SensiblePlayer.Await("The episode stays", static () => !StoryManager.IsRunning);
    }

    /// <summary>Takes the cheapest outfit, or a new one that is easily affordable. Without the bucks for any, the player tries all the same, and is
    /// shown how to earn them.</summary>
    protected override Task Play(SensiblePlayer she, ChoiceSkinPage view)
    {
        var panel = view.Panel;
        if (!panel.IsShowed)
            return Wait.RealSeconds(0.5, Game.Running);
        var cards = panel.OptionButtons.Where(static card => card.Data is { IsPurchased: true } or { IsAd: false }).OrderBy(Cost).ToList();
        var card = cards.Find(static card => Cost(card) > 0 && Cost(card) * 3 <= PlayerDataManager.Bucks) ?? cards[0];
        return panel.SelectedItem == card
            ? she.Do(card.Data.IsPurchased ? Deeds.Button : Deeds.Outfit, card.Data.Skin, 2, () => she.Tap(card.Button ?? view.SelectButton), () => !panel.IsShowed || SensiblePlayer.Facing != view)
            : she.Do(Deeds.Button, "an outfit's card", 1.5, () => she.Tap(card.PreviewButton), () => panel.SelectedItem == card);
    }

    private static int Cost(OptionElement card) => card.Data is { IsPurchased: false, IsFree: false } ? card.Data.Price : 0;
}
