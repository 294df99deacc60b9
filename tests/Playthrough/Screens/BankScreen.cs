using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Playthrough;

public sealed class BankScreen : KnownScreen<PiggyBankPopup>
{
    public override async Task Show(Tour tour)
    {
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.KittyBank);
        foreach (var (amount, state) in new[] { (40, "saving"), (260, null), (500, "full") })
        {
            await Popup.CloseAllAsync();
            PiggyBankManager.Instance.Data.CurrentProgress = amount;
            await tour.OpenPopup<PiggyBankPopup>(state, param: new PurchaseViewParam());
        }

        PiggyBankManager.Instance.Data.CurrentProgress = 140;
        await Popup.CloseAllAsync();
        await tour.She.Follow(BasePage.GetPage<MainPage>()!.PlayButton);
        await SensiblePlayer.Await("The board does not open", static () => SensiblePlayer.Facing is MergePage);
        GameService.MainGameContainer.TaskGenerationSystem.DataManager.CompleteTask(new());
        await tour.Picture<MergePage>("bank", rest: 1.5);
    }

    public override IEnumerable<string> Disorder()
    {
        if (BasePopup.Get<PiggyBankPopup>()!.AllBelow<PiggyBankThresholdView>().Count != PiggyBankManager.Config.ThresholdsCount)
            yield return "the markers differ from the bank's marks";
    }
}
