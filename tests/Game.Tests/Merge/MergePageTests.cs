/*
 * Plays the way between the home page, the merge board and the phone page in the running game, and
 * checks what each step leaves behind: music, currency bars, tokens, curtains and the home
 * button's place. Each test hands an async body to Run.Play and first reaches a page through Reach
 * or GoToBoard. Settings and rules that matter during the start are set before that call.
 */
using Lumora.Data;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class MergePageTests : PlayedGameTest
{
    private static IEnumerable<SoundClip?> Music => Velmoran.SoundManager.MusicAudioSources.Where(s => s.IsPlaying).Select(s => s.Clip);

    [Test]
    public void ANewPlayerGoesFromTheSplashToTheBoardAndHomeAgain() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        var curtains = 0;
        // Counting begins once the home page is reached, so curtains of the start stay out of it.
        // Each round trip then adds two: 2 after the first visit, 4 after the second.
        Fade.ShowStarted += () => curtains++;
        for (var visit = 1; visit <= 2; visit++)
        {
            await GoToBoard();
            // Straight after arrival both themes still play, in either order; a second later only
            // the board's may be left.
            Assert.That(Music, Is.EquivalentTo([Sounds.Home.home_theme_2, Sounds.Merge.merge_music]), "they cross");
            await Wait.Seconds(1, Game.Running);
            Assert.That(Music, Is.EqualTo([Sounds.Merge.merge_music]));
            Assert.That(MainTopBar.GetShowedCurrencies(), Is.EquivalentTo([Currency.Bucks, Currency.Gems, Currency.Energy, Currency.Stars]));
            Assert.That(Scene.FindAll<TokenWrapper>(), Is.Not.Empty);
            Assert.That(GlobalEventHandlers.IsEnabled, Is.False);

            await GoHome();
            await Wait.Seconds(1, Game.Running);
            Assert.That(Music, Is.EqualTo([Sounds.Home.home_theme_2]));
            Assert.That(Scene.FindAll<TokenWrapper>(), Is.Empty);
            Assert.That((GlobalEventHandlers.IsEnabled, MainTopBar.EnergyBar.IsShowed), Is.EqualTo((true, false)));
            Assert.That(curtains, Is.EqualTo(2 * visit), "the house is loaded behind the curtain of the way back");
        }
    });

    [Test]
    public void TheEnergysCounterShowsAtFirstWhatHasComeBackDuringASleep() => Run.Play(async () =>
    {
        await Reach<MainPage>();
        GameService.MainGameContainer.MergeDataManager.EnergyController.Set(20);
        Player.SetDate(Clock.UtcNow.AddMinutes(9));
        await Wait.Seconds(2, Game.Running);
        await MainTopBar.EnergyBar.DoShow();
        // Five points return to the 20 in nine minutes, and the bar must read 25 as soon as DoShow
        // has ended, not the old 20.
        Assert.That(MainTopBar.EnergyBar.Value, Is.EqualTo(25));
    });

    [Test]
    public void ThePageIsThereBeforeTheManagersStart([Values] bool isMergeless) => Run.Play(async () =>
    {
        if (isMergeless)
            ConstantsConfig.Instance.FromJson("""{ "_flowType": "Mergeless" }""");
        // Stays null if the rule is never initialised, which fails both cases instead of passing
        // for "not registered".
        bool? wasThere = null;
        // The rule's OnInit takes the reading during the start itself, so it has to be added
        // before Reach.
        TransitionManager.AddRule<PhonePage>(new TrialRule { OnInit = () => wasThere = BasePage.IsRegistered<MergePage>() });
        await Reach<MainPage>();
        Assert.That(wasThere, Is.EqualTo(!isMergeless));
    });

    [Test]
    public void AStoryKeepsItsMusicAndTheBarLeavesOnTheWayToThePhone() => Run.Play(async () =>
    {
        await GoToBoard();
        await TrialStory.Hold();
        bool? wasShown = null;
        // The Open callback reads the bar while the phone page is opening, when it must be gone;
        // 1.5 seconds later it must be back.
        await Page.OpenAsync<PhonePage>(new() { Open = () => wasShown = MainTopBar.BucksBar.IsShowed });
        await Wait.Seconds(1.5, Game.Running);
        Assert.That((wasShown, MainTopBar.BucksBar.IsShowed), Is.EqualTo((false, true)));
        Assert.That(Music, Has.No.Member(Sounds.Home.home_theme_2));
    });

    [Test]
    public void BoardAndHomeButtonAreOnEveryScreen([Values(960, 1280, 1600)] int height, [Values] bool hasStorage) => Run.Play(async () =>
    {
        // The words are spelt out because C# would write a bool as "True", which is not JSON.
        ConstantsConfig.Instance.FromJson($$"""{ "_enableStorage": {{(hasStorage ? "true" : "false")}} }""");
        await GoToBoard();
        Screen.Resize(720, height);
        await Wait.Frames(2, Game.Running);

        var view = CameraManager.GetFlatCamera(LayerHelper.Page, true)!.Rect;
        var home = BasePage.GetPage<MergePage>()!.HomeButton.GetBelow<Image>()!.MeshRenderer.Bounds;
        var counter = Player.Find("Stage/Counter")!.Transform.Position;
        // With storage the home button lies right of the middle, without it not. The other three
        // values keep its left, right and lower edges inside the camera's view.
        Assert.That((home.Min.X >= view.X, home.Max.X <= view.MaxX, home.Min.Y >= view.Y, home.Center.X > 0), Is.EqualTo((true, true, true, hasStorage)));
        Assert.That(view.MaxY - counter.Y, Is.GreaterThan(4.5), "room for the neighbours");
        await GoHome();
    });
}
