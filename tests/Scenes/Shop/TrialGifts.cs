using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Scenes;

/// <summary>Bank, marathon and welcome-back gift for scenes and tests, whatever the player's level and the day of the week.</summary>
public static class TrialGifts
{
    public static void FillBank(int amount)
    {
        PiggyBankManager.Instance.Data.CurrentProgress = amount;
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.KittyBank);
    }

    /// <summary>Completes an order that is not one of the board's, so that only the piggy bank gains from it.</summary>
    public static void CompleteOrder() => GameService.MainGameContainer.TaskGenerationSystem.DataManager.CompleteTask(new());

    /// <summary>Starts the gift marathon as if it had run since midnight.</summary>
    public static void StartMarathon(bool isExplained = true)
    {
        GiftMarathonDataManager.Config.FromJson($$"""{ "_dayOfWeek": "{{Clock.Now.DayOfWeek}}", "_startTime": "00:00" }""");
        GiftMarathonDataManager.Instance.Data.TutorialPopupWasShown = isExplained;
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.GiftMarathon);
    }

    public static void ComeBackAfter(int days)
    {
        var record = WelcomeBackManager.Instance.Data;
        (record.LastExitTime, record.LastEnterTime) = (Clock.Now.AddDays(-days), Clock.Now);
        WelcomeBackManager.TryOpenGift().Forget();
    }

    public static async Task<T> Opened<T>() where T : BasePopup
    {
        await Wait.Until(static () => BasePopup.Top is T { ViewState: ViewState.Opened }, Game.Running);
        await Wait.Seconds(0.3, Game.Running);
        return BasePopup.Get<T>()!;
    }

    /// <summary>Taps the first card of the gift marathon, confirms if it costs money, and waits until the next can be taken.</summary>
    public static async Task TakeGift(Player player)
    {
        var popup = BasePopup.Get<GiftMarathonPopup>()!;
        await player.Tap(Player.PlaceOf(popup.GiftButton!.Object));
        if (popup.Cards[0].Gift is GiftProduct)
            await TrialStore.Buy(player);
        await Wait.Until(() => popup.Cards[0].IsActivated, Game.Running);
    }
}
