using Lumora.Data;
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
            BasePopup.Open<PiggyBankPopup>();
            await tour.Picture<PiggyBankPopup>(state);
        }
    }

    public override IEnumerable<string> Disorder()
    {
        if (BasePopup.Get<PiggyBankPopup>()!.AllBelow<PiggyBankThresholdView>().Count != PiggyBankManager.Config.ThresholdsCount)
            yield return "the markers differ from the bank's marks";
    }
}
