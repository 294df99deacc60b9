/*
 * Tests which picture a loading curtain or a league gets, and that pictures no longer needed are
 * let go. Begin packs two small remote pictures and starts a game on that content, and End closes
 * both after each test. The tests write addresses into the shared storages with SetPicture and
 * SetDefaults, fetch with Download, and run their waiting code inside _run.Play so that the game
 * goes on meanwhile.
 */
using Lumora.Data;
using Lumora.Events;
using Velmoran.AssetManagement;
using static Lumora.Events.ChampionsCupEventConfig;

namespace Lumora.Tests;

public class SplashPictureTests
{
    /// <summary>
    /// The size of 30 by 40 is how a test recognises this picture on the screen.
    /// </summary>
    private const string Picture = """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 40"><rect width="30" height="40" fill="#F80"/></svg>""";

    private TrialContent _content = null!;
    private TestGame _run = null!;

    [SetUp]
    public void Begin()
    {
        _content = new();
        // Both pictures must be written before Pack, and the game starts only with the packed
        // content.
        _content.Write("Remote/SplashSprites/dawn.svg", Picture);
        _content.Write("Remote/Trials/Late/dusk.svg", Picture);
        _content.Pack();
        _run = GameTest.Start(_content.Options() with { AfterFirstScene = [static () => Resources.Load<SceneObject>("UI/Cameras")!.Copy(), .. Startup.AfterFirstScene] });
        _run.Game.Start();
        _run.Play(() => Assets.InitializeAsync());
    }

    [TearDown]
    public void End()
    {
        // The errors are copied before the game is disposed and checked last, so that a failure
        // still leaves everything cleaned up.
        var errors = _run.Errors.ToArray();
        _run.Dispose();
        _content.Dispose();
        Assert.That(errors, Is.Empty);
    }

    [Test]
    public void OnlyAPictureThatIsOnTheDeviceIsShown() => _run.Play(async () =>
    {
        SetPicture("SplashSprites/dawn");
        SetDefaults("Trials/Late/dusk");
        // Nothing has been downloaded yet, so even "dawn", which has an entry, gets the built-in
        // picture. The default address is just as remote and does not help either.
        foreach (var id in new[] { null, "", "dusk", "dawn" })
            Assert.That(await SplashSpritesStorage.GetSplashSprite(id), Is.SameAs(SplashSpritesStorage.DefaultSprite), $"\"{id}\"");
        await Download();
        await Fade.Show(0.1f, false, "dawn");
        Assert.That(Scene.FindFirst<SplashFadeRecyclable>()!.GetBelow<Image>()!.Sprite!.Size, Is.EqualTo(new System.Numerics.Vector2(30, 40)));
    });

    [Test]
    public void ACurtainTakenAwayBeforeItsPictureIsThereLeavesTheNextOneAlone() => _run.Play(async () =>
    {
        SetPicture("Trials/Late/dusk");
        await Download();
        // The slow source keeps the picture loading while the curtain is already being hidden.
        NotedSource.Install(SourceTrouble.Slow);
        // Not awaited here, because the hiding has to overtake it.
        var show = Fade.Show(0.1f, true, "dawn");
        Assert.That(Fade.Progress, Is.Not.Null, "it is up already");
        await Fade.Hide(0.1f);
        Assert.That((show.IsCompleted, Fade.Progress), Is.EqualTo((false, (IProgress<float>?)null)));
        await Fade.ShowRegular(0.1f);
        // Only now does the first call finish. Its late picture must not bring its curtain back or
        // touch the second one, which is the only one left and fully opaque.
        await show;
        await Wait.Seconds(0.5, Game.Running);
        Assert.That(Scene.FindAll<FadeRecyclable>().Select(f => (f.GetType(), f.Get<Image>()!.Color.A)), Is.EqualTo([(typeof(FadeRecyclable), 1f)]));
    });

    [Test]
    public void AnEpisodeWithoutAPictureGetsAnyOfTheTownsAndOnlyOneIsHeld() => _run.Play(async () =>
    {
        string[] town = ["Trials/Meadow", "Trials/Nola/Room"];
        SetDefaults(town);
        var seen = new HashSet<Sprite>();
        // "noon" has no entry, so one of the defaults is chosen. Twelve calls are made to meet
        // both, and after each call just one of them may still be held.
        for (var fade = 0; fade < 12; fade++)
        {
            seen.Add(await SplashSpritesStorage.GetSplashSprite("noon"));
            Assert.That(town.Count(IsHeld), Is.EqualTo(1));
        }
        Assert.That(seen, Has.Count.EqualTo(2).And.No.Member(SplashSpritesStorage.DefaultSprite));
        // An empty id leads to the built-in picture, which also releases the last one from the
        // town.
        await SplashSpritesStorage.GetSplashSprite("");
        Assert.That(town.Count(IsHeld), Is.Zero);
    });

    [Test]
    public void OneLeaguePictureIsHeldAndALeagueWithoutOneGivesNone() => _run.Play(async () =>
    {
        Json.Overwrite(ChampionsCupEventSpritesStorage.Instance, """{ "_leagueSprites": { "_dictionary": [["Golden", "Trials/Meadow"], ["Silver", "SplashSprites/dawn"]] } }""");
        Assert.That(await ChampionsCupEventSpritesStorage.GetLeagueSprite(LeagueType.Golden), Is.Not.Null);
        Assert.That(await ChampionsCupEventSpritesStorage.GetLeagueSprite(LeagueType.Silver), Is.Not.Null);
        // Loading the Silver picture has released the Golden one.
        Assert.That((IsHeld("Trials/Meadow"), IsHeld("SplashSprites/dawn")), Is.EqualTo((false, true)));
        Assert.That(await ChampionsCupEventSpritesStorage.GetLeagueSprite(LeagueType.Bronze), Is.Null);
        Assert.That(IsHeld("SplashSprites/dawn"), Is.False);
    });

    /// <summary>
    /// Looks for the address's first location among the open handles.
    /// </summary>
    private static bool IsHeld(string address) => Assets.AsyncOperationHandles.Contains(Addressables.Locate(address).Result![0]);

    /// <summary>
    /// The separator closes one quoted address and opens the next, so two addresses become a list
    /// of two texts.
    /// </summary>
    private static void SetDefaults(params string[] addresses) =>
        Json.Overwrite(SplashSpritesStorage.Instance, $$"""{ "_defaultSplashes": ["{{string.Join("\", \"", addresses)}}"] }""");

    private static void SetPicture(string address) =>
        Json.Overwrite(SplashSpritesStorage.Instance, $$"""{ "_splashSprites": { "_dictionary": [{ "Key": "dawn", "Value": "{{address}}" }] } }""");

    /// <summary>
    /// Downloads what the "dawn" entry points to, so SetPicture has to come first.
    /// </summary>
    private static Task Download() => Assets.DownloadManager.DownloadDependenciesAsync(SplashSpritesStorage.GetSplashAddress("dawn"), Game.Running);
}
