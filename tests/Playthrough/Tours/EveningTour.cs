using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>Takes pictures of home and both boards while everything runs at once. All of it is left running.</summary>
public static class EveningTour
{
    public const string Name = "Evening";

    public static async Task Show(Tour tour)
    {
        await tour.GoHome();
        foreach (var feature in (string[])[FeatureNames.NoADSOffer, FeatureNames.KittyBank, FeatureNames.GiftMarathon, FeatureNames.Collections])
            FeaturesUnlockDataManager.UnlockFeature(feature, forced: true);
        PiggyBankManager.Instance.Data.CurrentProgress = 140;
        foreach (var play in EventPlay.All)
            await play.Begin();

        // The page finds its buttons when it opens, so it is opened anew.
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        await tour.GoHome();
        await tour.Picture<MainPage>("evening");

        // The board is opened directly, because the player might choose the picnic's.
        TransitionManager.OpenPageBehindFade<MergePage>();
        await tour.Picture<MergePage>("evening", rest: 3);
        var strip = GameService.MainGameContainer.GameController!.GetMechanics<TasksMechanics>()!.TaskList;
        await tour.She.ScrollTo(strip.TaskListElements[^1], strip);
        await tour.Picture<MergePage>("evening-orders", rest: 2);

        await PicnicBoardScreen.Enter(tour);
        await tour.Picture<EventMergePage>("evening");
    }
}
