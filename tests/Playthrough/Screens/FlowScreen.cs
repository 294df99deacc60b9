/*
 * Pictures the popup that tells the player what is missing: first by way of the stars bar, then
 * with parameters for a level, the battle pass and a lack of bucks. Popups are closed in between,
 * so each variant opens by itself.
 */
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
        await tour.OpenPopup<FlowPopup>("level", param: new FlowPopup.LevelParams { RequiredLevel = 12 });
        await Popup.CloseAllAsync();
        await tour.OpenPopup<FlowPopup>("club", param: new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.BattlePass });
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.FlowPopupInApps, forced: true);
        // This switch is shared by the whole game, so its old value is kept and put back after the
        // picture that needs videos.
        var hadVideos = PellkitBridge.AdsAvailable;
        PellkitBridge.AdsAvailable = true;
        await Popup.CloseAllAsync();
        await tour.OpenPopup<FlowPopup>("bucks", param: new FlowPopup.Param { FlowType = FlowPopupConfig.FlowType.Bucks, CurrencyLack = 150 });
        PellkitBridge.AdsAvailable = hadVideos;
    }

    // The player goes to earn what is missing: turning back would only lead here again.
    protected override Task Play(SensiblePlayer she, FlowPopup view) => she.Follow(view.ButtonPlay);
}
