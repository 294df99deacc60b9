using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Story;

namespace Lumora.Scenes;

/// <summary>The heroine's first hot water, again and again.</summary>
public sealed class BathScene : TestScene
{
    private sealed class Beginning : ShortStart
    {
        protected override void Begin()
        {
            TrialAds.SwitchOn();
            PlayerDataManager.Set(100, Currency.Bucks, CurrencyBarUpdateType.ApplyInstantly);
            Run();
        }

        private static void Run()
        {
            StoryManager.CustomTransitionToMainMenu += Run;
            StoryManager.RunStory(EpisodeStorage.FindConfig("EpisodeStory_Home_3")!, -1);
        }
    }

    private readonly TrialContent _content = new();

    public override double Limit => 120;
    protected override GameOptions Content => _content.Options();

    public override async Task Play(Player player)
    {
        await Wait.Until(static () => Scene.FindFirst<GoalPanel>() is { } panel && panel.GetBelow<BaseButton>()!.BoxCollider!.Enabled, Game.Running);
        await player.Tap(new Vector2(300, 500));
        var game = Scene.FindFirst<ShowerMiniGame>()!;
        await Wait.Until(static () => BasePage.IsOpened<ThreeChoicesPage>() && !BasePage.OpenInProgress, Game.Running);
        await Choose(BasePage.GetPage<ThreeChoicesPage>()!.Panel.OptionButtons[1]);
        await Wait.Until(() => game.Brush.CanMove, Game.Running);
        Expect(PlayerDataManager.Bucks == 90, "the sea sponge costs 10");
        var strokes = 0;
        for (; game.Brush.CanMove; strokes++)
            await player.Drag(0.5, BathStroke.Of(game, strokes));
        Expect(strokes > 8, "it takes some rubbing");

        await SeeOutfits();
        await player.Tap(Player.PlaceOf(MainTopBar.SettingButton.Object));
        await player.Tap("Leave");
        await Wait.Until(static () => !BasePage.IsOpened<ChoiceSkinPage>(), Game.Running);
        await SeeOutfits();
        Expect(!StoryManager.CurrentStory!.Stages.OfType<ShowerMiniGameStage>().Any(), "who comes back is still clean");
        await Choose(BasePage.GetPage<ChoiceSkinPage>()!.Panel.OptionButtons[0]);
        await Wait.Until(static () => NarrativeDataManager.IsStoryCompleted("EpisodeStory_Home_3"), Game.Running);
        Expect(SkinDataManager.IsSkinPurchased(SkinCategory.Suit, "Costumes/Bathrobe"), "the bathrobe is hers");

        static Task SeeOutfits() => Wait.Until(static () => BasePage.IsOpened<ChoiceSkinPage>() && BasePage.GetPage<ChoiceSkinPage>()!.Panel.IsShowed, Game.Running);

        async Task Choose(OptionElement card)
        {
            await Wait.Seconds(1, Game.Running);
            await player.Tap(Player.PlaceOf(card.PreviewButton.Object));
            await Wait.Seconds(1, Game.Running);
            await player.Tap(Player.PlaceOf(card.Button!.Object));
        }
    }

    public override void Dispose()
    {
        base.Dispose();
        _content.Dispose();
    }

    protected override void ShowCameras() { }
    protected override void Build() => new SceneObject(nameof(Beginning)).Add<Beginning>();
}

/// <summary>How somebody in a hurry rubs: up and down, on from smudge to smudge.</summary>
public static class BathStroke
{
    private static readonly Vector2[] Places = [new(0, 5), new(-4.6f, 4), new(-2.4f, 2.4f), new(3, 2.6f), new(0.4f, 1.6f), new(0, -0.6f), new(-0.6f, -3)];

    /// <summary>On the screen.</summary>
    public static Vector2[] Of(ShowerMiniGame game, int number)
    {
        var middle = Places[number % Places.Length];
        var camera = game.Brush.Camera!;
        return [.. Enumerable.Range(0, 5).Select(i => camera.WorldToScreen(game.Brush.Transform.Parent!.ToWorld(new(middle + new Vector2(i * 0.5f - 1, i % 2 == 0 ? 1.4f : -1.4f), 0))).AsVector2())];
    }
}
