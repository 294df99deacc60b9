using Lumora.Data;
using Lumora.Meta;
using Lumora.Online;

namespace Lumora.Playthrough;

public sealed class FlowScreen : KnownScreen<FlowPopup>
{
    public override async Task Show(Tour tour)
    {
        await tour.She.Follow(MainTopBar.StarsBar);
        await tour.Picture<FlowPopup>();
        BasePopup.Open<FlowPopup>(new FlowPopup.LevelParams { RequiredLevel = 12 });
        await tour.Picture<FlowPopup>("level");
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.FlowPopupInApps, forced: true);
        var hadVideos = PellkitBridge.AdsAvailable;
        PellkitBridge.AdsAvailable = true;
        await Popup.CloseAllAsync();
        BasePopup.Open<FlowPopup>(new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.Bucks, CurrencyLack = 150 });
        await tour.Picture<FlowPopup>("bucks");
        PellkitBridge.AdsAvailable = hadVideos;
    }

    // She goes to earn what is missing: turning back would only bring her here again.
    protected override Task Play(SensiblePlayer she, FlowPopup view) => she.Follow(view.ButtonPlay);
}
