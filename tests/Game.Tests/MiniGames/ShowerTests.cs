/*
 * Plays the bath in the story EpisodeStory_Home_3, from the bare wash area up to the paid
 * washcloth and the choice of an outfit. Most tests go home, start the story and get the running
 * mini-game from Player.BeginBath; they then rub with Player.Drag and read progress, the brush and
 * the colours of the soot slots. The trial content is made when Options is first read and serves
 * the whole test, restarts included, until the teardown disposes of it.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public sealed class ShowerTests : EpisodeTest
{
    private TrialContent? _content;

    private static EpisodeConfig Story => EpisodeStorage.FindConfig("EpisodeStory_Home_3")!;

    protected override GameOptions Options => (_content ??= new()).Options() with { FirstScene = SplashScreen.Address };

    private static bool IsHers(string suit) => SkinDataManager.IsSkinPurchased(SkinCategory.Suit, suit);

    /// <summary>
    /// The game ends before its content is disposed of, so no run is left reading from it. Clearing
    /// the field makes Options build fresh content for the next test.
    /// </summary>
    [TearDown]
    public void RemoveContent()
    {
        Run.Dispose();
        _content!.Dispose();
        _content = null;
    }

    /// <summary>
    /// The area has 5 × 5 points, and a finished point adds 0.08, which is 1 / 12.5. Twelve points
    /// therefore give 0.96 and the thirteenth 1.04, which completes the wash.
    /// </summary>
    [Test]
    public void HalfOfThePointsAreEnoughAndEachWantsSixRubs() => Run.Play(() =>
    {
        var area = new SceneObject("Area").Add<BoxCollider2D>().Object.Add<ShowerWashArea>();
        (area.BoxCollider!.Size, area.LocalPosition) = (new(10, 5), new(3, 1, 0));
        area.Init();
        var (heard, isDone) = (new List<float>(), 0);
        area.ProgressChanged += heard.Add;
        area.Complete += () => isDone++;

        // Five rubs come to 2.0 and must stay silent; the sixth brings the point to 2.4 and is the
        // first to be heard.
        for (var rub = 0; rub < 5; rub++)
            area.Wash(PointOf(0), 0.4f);
        Assert.That(heard, Is.Empty);
        area.Wash(PointOf(0), 0.4f);
        // Rubbing goes on over all 25 points although 13 suffice, so the counts below also prove
        // that nothing more is reported after completion. PointOf splits the index into two grid
        // numbers: 7 becomes (1, 2).
        for (var i = 1; i < 25; i++)
            for (var rub = 0; rub < 6; rub++)
                area.Wash(PointOf(i), 0.4f);
        Assert.That((heard.Count, heard[11], heard[12], isDone), Is.EqualTo((13, 0.96f, 1.04f, 1)));
        return Task.CompletedTask;

        // The place is relative to the parent, like the brush's.
        Vector2 PointOf(int i) => area.LocalPosition2D + area.NetPosition(i / 5, i % 5);
    });

    /// <summary>
    /// Measures the time from the start of the bath to the first progress at two frame rates. The
    /// range of 0.08 to 0.15 seconds is about 5 to 9 frames at 60 per second, but 12 to 21 at 144,
    /// so washing by the frame would fail at one of them.
    /// </summary>
    [Test]
    public void AFastMonitorWashesNoFaster()
    {
        var times = new List<float>();
        foreach (var rate in (int[])[60, 144])
        {
            var (start, end) = (0f, 0f);
            Run.Play(async () =>
            {
                await ReachHome();
                await Start(Story);
                var game = await Player.BeginBath(sponge: 0);
                start = end = Clock.Time;
                // Keeps the time of the first progress only; once end lies past start, later
                // reports leave it alone.
                game.WashArea.ProgressChanged += _ => end = end > start ? end : Clock.Time;
            });
            // Not awaited here, because the loop below has to drive the frames itself at the
            // chosen length.
            var rubbing = Player.Drag(0.5, new Vector2(Screen.Width / 2f, Screen.Height / 2f), new Vector2(Screen.Width / 2f, Screen.Height / 2f + 1));
            while (!rubbing.IsCompleted)
                Run.Step(1, 1.0 / rate);
            times.Add(end - start);
            Restart();
        }
        Assert.That(times, Has.All.InRange(0.08, 0.15));
    }

    [Test]
    public void SootThatIsRubbedOffWinsNothingAndSomeOfItStaysUntilTheEnd() => Run.Play(async () =>
    {
        await ReachHome();
        await Start(Story);
        var game = await Player.BeginBath(sponge: 0);
        // One smudge has to stay visible, and the brush usable, however thoroughly the soot is
        // rubbed; the last one goes only with the end of the wash.
        var soot = await RubOffSoot(game);
        await Wait.Seconds(1, Game.Running);
        Assert.That((soot.Count(static smudge => smudge.Color.A > 0.3f), game.Brush.CanMove), Is.EqualTo((1, true)));

        await Player.Wash(game);
        await Wait.Seconds(1, Game.Running);
        Assert.That(soot.Count(static smudge => smudge.Color.A > 0), Is.Zero);
    }, limit: 100);

    [Test]
    public void WhoRubsNothingButSootHasWashedNolaWhenTheLastOfItGoes() => Run.Play(async () =>
    {
        await ReachHome();
        await Start(Story);
        var game = await Player.BeginBath(sponge: 0);
        var progress = 0f;
        game.WashArea.ProgressChanged += value => progress = value;
        var last = (await RubOffSoot(game)).Single(static smudge => smudge.Color.A > 0.3f);
        // The rub sits in the loop's step, so the smudge is checked only while the brush can still
        // move, not after the rub that ends the bath. The five seconds keep a wash that never ends
        // from looping on; the progress check then fails.
        for (var end = Clock.Time + 5; game.Brush.CanMove && Clock.Time < end; await Rub(game, last))
            Assert.That(last.Color.A, Is.GreaterThan(0.3f));
        Assert.That(progress, Is.GreaterThanOrEqualTo(1));
        await Wait.Seconds(0.3, Game.Running);
        Assert.That(last.Color.A, Is.Zero);
    }, limit: 100);

    [TestCase(0.08)]
    [TestCase(0.3)]
    [TestCase(1)]
    public void AHastyHandAndASlowOneWashNolaInAboutTheSameTime(double stroke) => Run.Play(async () =>
    {
        await ReachHome();
        await Start(Story);
        var game = await Player.BeginBath(sponge: 0);
        var (area, camera, start) = (game.WashArea.BoxCollider!.Bounds, game.WashArea.Camera!, Clock.Time);
        // A zigzag of 15 points from the top edge to the bottom one, left for even numbers and
        // right for odd ones, turned into screen positions.
        Vector2[] strokes = [.. Enumerable.Range(0, 15).Select(i => camera.WorldToScreen(new(i % 2 == 0 ? area.Min.X : area.Max.X, float.Lerp(area.Max.Y, area.Min.Y, i / 14f), 0)).AsVector2())];
        var end = 0f;
        // The time is taken in the event, since the drag may run on well after the wash is
        // complete.
        game.WashArea.Complete += () => end = Clock.Time;
        while (end == 0)
            await Player.Drag(stroke * strokes.Length, strokes);
        Assert.That(end - start, Is.InRange(5, 10));
    }, limit: 100);

    /// <summary>
    /// The first run pays for washcloth 1 and leaves at the outfits; the second, after a restart,
    /// bathes with it again without earning anything.
    /// </summary>
    [Test]
    public void WhoLeavesTheOutfitsBathesAgainWithThePaidWashcloth()
    {
        Run.Play(async () =>
        {
            await ReachHome();
            Earn(10);
            await Start(Story);
            await Player.Wash(await Player.BeginBath(sponge: 1));
            await Player.SeeOutfits();
            // The washcloth took all 10 bucks, and the bathrobe is only worn: on leaving, the
            // blouse is back and the robe is not hers.
            Assert.That((HouseManager.IsLoaded, PlayerDataManager.Bucks, SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit)), Is.EqualTo((true, 0, "Costumes/Bathrobe")));
            await Player.Tap(Player.PlaceOf(MainTopBar.SettingButton.Object));
            await Until(static () => BasePopup.Top is SettingsPopup { ViewState: ViewState.Opened });
            await Player.Tap("Leave");
            await Reach<PhonePage>();
            await Leave();
            Assert.That((IsHers("Costumes/Bathrobe"), SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit)), Is.EqualTo((false, "Costumes/Blouse")));
        }, limit: 150);
        Restart();
        Run.Play(async () =>
        {
            await ReachHome();
            await Start(Story);
            await Player.Wash(await Player.BeginBath(sponge: 1));
            await Player.SeeOutfits();
            await Player.Take(BasePage.GetPage<ChoiceSkinPage>()!.Panel.OptionButtons[1]);
            await Reach<PhonePage>();
            Assert.That((Story.IsFinishedOnce, IsHers("Costumes/Pajama")), Is.EqualTo((true, true)));
            Assert.That(NarrativeDataManager.StoryData(Story.Id)!.PaidTools, Is.Empty, "for the next bath the player buys another");
        }, limit: 150);
    }

    /// <summary>
    /// Breaks prices, clip names and brushes, and still expects the bath to reach the outfits. The
    /// steps are taken by hand because the view and the brushes can only be spoiled once the
    /// mini-game exists, and that before the goal panel waits for its tap.
    /// </summary>
    [Test]
    public void FaultyContentHoldsNobodyUp() => Run.Play(async () =>
    {
        await ReachHome();
        ConstantsConfig.Instance.FromJson("""{ "_miniGameItems": [] }""");
        await Start(Story);
        await Until(static () => Scene.FindFirst<ShowerMiniGame>() != null);
        var game = Scene.FindFirst<ShowerMiniGame>()!;
        Json.Overwrite(game.GetBelow<NolaShowerView>()!, """{ "_karaoke": "Yodels", "_foam": "Bubbles" }""");
        Json.Overwrite(game, """{ "_brushes": [] }""");
        await Until(() => game.GoalPanel!.IsWaiting);
        await Player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        await Until(() => game.Brush.CanMove);
        await Player.Wash(game);
        await Until(static () => BasePage.IsOpened<ChoiceSkinPage>());
        // Compares the last word of each error, so "costs nothing" is found as "nothing". Further
        // errors are tolerated by the superset.
        Assert.That(Run.Errors.Select(static error => error.Split(' ')[^1]), Is.SupersetOf(["nothing", "3", "Yodels"]));
        ExpectedErrors.AddRange(["costs nothing", "washcloths", "has no clip"]);
    }, limit: 100);

    /// <summary>Rubs at each smudge of soot, and nowhere else.</summary>
    private async Task<Slot[]> RubOffSoot(ShowerMiniGame game)
    {
        // The slots themselves are returned, not their colours, so callers can go on watching them
        // fade.
        Slot[] soot = [.. Nola(game).Skeleton.Slots.Where(static slot => slot.Data.Name.StartsWith("soot", StringComparison.Ordinal))];
        foreach (var smudge in soot)
            await Rub(game, smudge);
        return soot;
    }

    /// <summary>
    /// Relies on a bone bearing the same name as the slot. Its position is relative to the figure,
    /// so it goes through the world to the brush's screen, where a drag of one pixel each way
    /// counts as rubbing on the spot.
    /// </summary>
    private Task Rub(ShowerMiniGame game, Slot smudge)
    {
        var nola = Nola(game);
        var place = game.Brush.Camera!.WorldToScreen(nola.Transform.ToWorld(new(nola.Skeleton.FindBone(smudge.Data.Name)!.Position, 0))).AsVector2();
        return Player.Drag(1, place, place + Vector2.One);
    }

    private static SkeletonAnimation Nola(ShowerMiniGame game) => game.AllBelow<SkeletonAnimation>().First(static figure => figure.Name == "Nola");
}
