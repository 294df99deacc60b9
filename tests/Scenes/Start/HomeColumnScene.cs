using Lumora.Data;
using Lumora.Meta;

namespace Lumora.Scenes;

/// <summary>Home on an evening on which everything runs: one thing in the lamp, and a column that folds.</summary>
public sealed class HomeColumnScene : TestScene
{
    private static HomeColumn Column => BasePage.GetPage<MainPage>()!.Column;

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => BasePage.IsOpened<MainPage>() && !BasePage.OpenInProgress, Game.Running);
        TrialClub.Start();
        TrialGifts.FillBank(141);
        TrialGifts.StartMarathon();
        FeaturesUnlockDataManager.UnlockFeature(FeatureNames.NoADSOffer);
        await Wait.Seconds(2, Game.Running);
    }

    protected override void ShowCameras() { }
    protected override void Build()
    {
        new SceneObject(nameof(HomeTester)).Add<HomeTester>();
        Play(null!).Forget();
    }
}
