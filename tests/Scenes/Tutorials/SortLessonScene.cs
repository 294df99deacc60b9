using Lumora.Data;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora.Scenes;

/// <summary>The lesson about sorting on an event's board, where it costs the event's energy. The first time is free there, too.</summary>
public sealed class SortLessonScene() : FreeLessonScene(TutorialId.FieldSorting)
{
    protected override void Build()
    {
        BasePage.TypePath[typeof(PicnicPage)] = "Trials/Board/PicnicPage";
        TrialPicnic.Start("Picnic");
        base.Build();
    }

    protected override void Prepare()
    {
        ViewConfig.ConfigsMap[typeof(PicnicPage)] = ViewConfig.GetConfig(typeof(MergePage));
        TrialFeatures.Unlock(FeatureNames.FieldSorting);
        TrialBoard.Save("c1 p1 . c3 (p2) . (c2)", "M4 c2 . c1 . (p1) (c1)", ". p1 . . a2 c2 .");
        GameService.TryCreateGameContainer("Picnic", resetManagersData: false)!.MergeDataManager.SaveField(GameService.MainGameContainer.MergeDataManager.GetTokens());
    }

    protected override void OpenBoard() => BasePage.Open<PicnicPage>();
}

public sealed class PicnicPage : MergePage
{
    protected override Currency[] TopBarCurrencies => [Currency.EventEnergy];
}
