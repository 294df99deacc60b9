/*
 * Pictures the missions popup after a tap on its last chapter, then again once the missions are
 * completed; in play, an active go button is followed and otherwise the popup is left.
 */
using Lumora.Data;
using Lumora.Meta;

namespace Lumora.Playthrough;

public sealed class MissionsScreen : KnownScreen<MissionsToDoPopup>
{
    public override async Task Show(Tour tour)
    {
        // The shipped flow has no missions.
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Linear" }""");
        // Must come after the switch to the Linear flow, or there would be no missions to show.
        MissionsDataManager.Init();
        await tour.OpenPopup<MissionsToDoPopup>();
        await tour.She.Tap(BasePopup.Top!.AllBelow<ChaptersMissionView>().Last());
        await tour.Picture<MissionsToDoPopup>("locked");
        await Popup.CloseAllAsync();
        // Stops when there is no current mission or its type is ZIRO.
        while (MissionsDataManager.GetCurrentMission() is { MissionType: not MissionType.ZIRO })
            MissionsDataManager.CompleteCurrentMissionDebug();
        await tour.OpenPopup<MissionsToDoPopup>("trend");
        ConstantsConfig.Instance.FromJson("""{ "_flowType": "Default" }""");
    }

    protected override Task Play(SensiblePlayer she, MissionsToDoPopup view) => view.GoButton is { Object.Active: true } go ? she.Follow(go) : she.Leave(view);
}
