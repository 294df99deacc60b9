using Lumora.Data;
using Lumora.Merge;
using Lumora.Shop;

namespace Lumora.Playthrough;

/// <summary>Home and both boards while everything runs at once. It leaves all of it running.</summary>
public static class EveningTour
{
    public const string Name = "Evening";

    public static async Task Show(Tour tour)
    {
        await tour.GoHome();
        foreach (var feature in (string[])[FeatureNames.NoADSOffer, FeatureNames.KittyBank, FeatureNames.GiftMarathon, FeatureNames.Collections])
            FeaturesUnlockDataManager.UnlockFeature(feature, forced: true);
        PiggyBankManager.Instance.Data.CurrentProgress = 140;
        foreach (var known in KnownEvent.All)
            await known.Begin();

        // The page looks for its buttons when it opens.
        await tour.She.PlayUntil(static () => SensiblePlayer.Facing is MergePage);
        await tour.GoHome();
        await tour.Picture<MainPage>("evening");

        // By herself she might choose the picnic's.
        TransitionManager.OpenPageBehindFade<MergePage>();
        await tour.Picture<MergePage>("evening", rest: 3);
        var strip = GameService.MainGameContainer.GameController!.GetMechanics<TasksMechanics>()!.TaskList;
        await tour.She.ScrollTo(strip.TaskListElements[^1], strip);
        await tour.Picture<MergePage>("evening-orders", rest: 2);

        await PicnicBoardScreen.Enter(tour);
        await tour.Picture<EventMergePage>("evening");
    }
}
