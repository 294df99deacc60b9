/*
 * Plays the two mini games at home: taking things out of Nola's hair in the first story, and
 * drawing the unlock pattern on a phone in the second. Begin starts a story and taps its goal
 * panel away; the tests then wait until the game has started and no Blocker is in the scene, since
 * input is held back while one exists. Fingers move through Player, or through Input.Feed where
 * something has to happen between press and release.
 */
using Lumora.Heroine;
using Lumora.House;
using Lumora.MiniGames;
using Lumora.Scenes;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Tests;

public class HouseGameTests : HomeTest
{
    [Test]
    public void OnlyATapOrALongPullTakesSomethingOutOfNolasHair() => AtHome(async () =>
    {
        var game = await Begin<CleanHeadMiniGame>("EpisodeStory_Home_1");
        await Until(() => game.IsStarted && !IsBlocked);
        await Player.Tap(Player.PlaceOf(game.Trash[0].Object));
        await Until(() => !IsBlocked);
        var gull = game.Trash.First(static thing => thing.Name == "Gull");
        // Pulls are measured in a share of the screen's width. In these units 0.65 is too short
        // and 1.2 is enough.
        var (grip, unit) = (Player.PlaceOf(gull.Object), Screen.Width / 16f * 2.25f);

        await Player.Drag(0.2, grip, grip + new Vector2(0, 0.65f * unit));
        Assert.That(game.Progress, Is.EqualTo(1 / 8f), "a short pull");
        await Pass(0.5);
        Assert.That((gull.Object.Active, gull.LocalPosition2D.Length() < 0.01f), Is.EqualTo((true, true)), "it is home again");

        // Fed by hand, because the focus must be lost while the finger is down. The release after
        // that must not count as a tap, which would take the gull out.
        Input.Feed(new(PointerPhase.Down, 0, 0, grip, false));
        await Wait.Frames(2, Game.Running);
        Player.SetFocus(false);
        await Pass(0.5);
        Player.SetFocus(true);
        Input.Feed(new(PointerPhase.Up, 0, 0, grip, false));
        await Wait.Frames(2, Game.Running);
        Assert.That((game.Progress, gull.LocalPosition2D.Length() < 0.01f), Is.EqualTo((1 / 8f, true)), "nobody has let go of it");

        await Player.Drag(0.2, grip, grip + new Vector2(0, 1.2f * unit));
        Assert.That((game.Progress, gull.Object.Active), Is.EqualTo((2 / 8f, false)));
    });

    [Test]
    public void WhatNolaHadInHerHairLiesInTheBucketAsSoonAsItHasLanded() => AtHome(async () =>
    {
        var game = await Begin<CleanHeadMiniGame>("EpisodeStory_Home_1");
        await Until(() => game.IsStarted && !IsBlocked);
        var paper = (HairTrashView)game.Trash[0];
        await Player.Tap(Player.PlaceOf(paper.Object));
        // Single also checks that just one flight is under way.
        var picture = CurrencyFlyFx.Flights.Single().Particles[0].ParticleSystems[0];
        // Looks at each frame until the paper lies in the bucket, so there is no moment at which
        // it is neither in the air nor in the bucket.
        for (; !paper.Remains!.Active; await Wait.NextFrame(Game.Running))
            Assert.That(picture.Count, Is.EqualTo(1), "it still flies");
    });

    [Test]
    public void AReactionThatIsMissingEndsNoGame() => AtHome(async () =>
    {
        ExpectedErrors.Add("there is no clip Yodel");
        var game = await Begin<CleanHeadMiniGame>("EpisodeStory_Home_1");
        // No clip has this name, so the reaction to the next thing fails. The game must still
        // count the thing and release the input.
        Json.Overwrite(game.Skeleton, """{ "_left": ["Yodel"], "_right": ["Yodel"] }""");
        await Until(() => game.IsStarted && !IsBlocked);
        await Player.Tap(Player.PlaceOf(game.Trash[0].Object));
        await Until(() => !IsBlocked);
        Assert.That((game.Progress, game.Object.Active), Is.EqualTo((1 / 8f, true)));
    });

    [Test]
    public void AnythingComesOutOnceNolaHasReactedToTheLastAndSheKeepsHerPajamasOn() => AtHome(async () =>
    {
        var game = await Begin<CleanHeadMiniGame>("EpisodeStory_Home_1");
        await Until(() => game.IsStarted && !IsBlocked);
        // While the game's lesson runs, only the first thing can be taken.
        await Player.Tap(Player.PlaceOf(game.Trash[0].Object));
        await Until(() => !IsBlocked);
        var sleeper = game.Trash[^1];
        await Player.Tap(Player.PlaceOf(sleeper.Object));
        // The thing is gone at once, while the input stays blocked for the reaction.
        Assert.That((sleeper.Object.Active, IsBlocked), Is.EqualTo((false, true)));
        var hair = game.Skeleton.Skeletons[0];
        // Taps on another thing until Nola is idle again. None of them may count, so the progress
        // stays at two of eight.
        while (hair.State.GetCurrent(0)!.Clip.Name != game.Skeleton.Idle)
        {
            await Player.Tap(Player.PlaceOf(game.Trash[1].Object));
            Assert.That(game.Progress, Is.EqualTo(2 / 8f));
        }
        await Player.TakeAllOut(game);
        await Reach<PhonePage>();
        Assert.That(new[] { SkinDataManager.IsSkinPurchased(SkinCategory.Suit, "Costumes/Pajama"), SkinManager.IsSkinSelected(SkinCategory.Hair, "Head/Hairstyles/Turban"), EpisodeStorage.FindConfig("EpisodeStory_Home_1")!.IsFinishedOnce, BasePopup.IsStackEmpty },
            Is.All.True);
    });

    [Test]
    public void LeavingWithThingsInNolasHairBringsHerOldLookBack() => AtHome(async () =>
    {
        // Must be read before the game begins, which puts the pajamas on her.
        var look = SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit);
        await Begin<CleanHeadMiniGame>("EpisodeStory_Home_1");
        Assert.That(SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit), Is.EqualTo("Costumes/Pajama"));
        StoryManager.ExitFromEpisode();
        await Reach<PhonePage>();
        // Leaving must also undo the zoom and unload the house.
        var camera = CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!;
        Assert.That((SkinModificationBuilder.Current.GetSkin(SkinCategory.Suit), camera.ZoomFactor, HouseManager.IsLoaded), Is.EqualTo((look, 1f, false)));
    });

    [Test]
    public void AQuickFingerMeansTheDotsThatItPassesAndALostFocusMeansNothing() => AtHome(async () =>
    {
        var game = await Begin<UnlockPhoneMiniGame>("EpisodeStory_Home_2");
        await Until(() => game.IsStarted && !IsBlocked);
        // Places on the screen in the order of the correct pattern, so the index is the step.
        Vector2[] dots = [.. game.CorrectSequence.Select(static dot => Player.PlaceOf(dot.Object))];

        // Presses the second dot and loses the focus before the release. A judged attempt would
        // block the input, as the wrong one below does.
        Input.Feed(new(PointerPhase.Down, 0, 0, dots[1], false));
        await Wait.Frames(2, Game.Running);
        Player.SetFocus(false);
        await Wait.Frames(2, Game.Running);
        Player.SetFocus(true);
        Input.Feed(new(PointerPhase.Up, 0, 0, dots[1], false));
        await Wait.Frames(2, Game.Running);
        Assert.That(IsBlocked, Is.False, "it is not judged");

        // Two dots are not the whole pattern, so this counts as a wrong try.
        await Player.Drag(0.3, dots[0], dots[1]);
        Assert.That(IsBlocked, "the pattern is shown again");
        await Until(static () => Scene.FindFirst<TutorialHandView>() != null);
        await Until(() => !IsBlocked);
        // Ten seconds of the game's clock without a finger on the screen must not bring the hand
        // back.
        for (var end = Clock.Time + 10; Clock.Time < end; await Wait.NextFrame(Game.Running))
            Assert.That(Scene.FindFirst<TutorialHandView>(), Is.Null, "only before a try");

        Input.Feed(new(PointerPhase.Down, 0, 0, dots[0], false));
        // The second dot lies between the first and the third, so the way to the third passes it.
        foreach (var place in (Vector2[])[dots[2], dots[3], dots[4]])
        {
            // Two frames between the events let the game take in each place on its own instead of
            // only the last.
            await Wait.Frames(2, Game.Running);
            Input.Feed(new(PointerPhase.Moved, 0, 0, place, false));
        }
        await Wait.Frames(2, Game.Running);
        Input.Feed(new(PointerPhase.Up, 0, 0, dots[4], false));
        await Until(static () => EpisodeStorage.FindConfig("EpisodeStory_Home_2")!.IsFinishedOnce);
    });

    [Test]
    public void OnALowScreenThePhoneShrinksAndItsDotsWithIt() => AtHome(async () =>
    {
        // With 16 units across 600 pixels, 800 pixels are 21.33 units high, which puts the lower
        // edge at -10.67.
        Player.Resize(600, 800);
        var game = await Begin<UnlockPhoneMiniGame>("EpisodeStory_Home_2");
        await Until(() => game.IsStarted && !IsBlocked);
        var phone = game.AllBelow<Image>().Single(static part => part.Name == "Case");
        Assert.That(phone.Transform.ToWorld(new(0, -phone.Size.Y / 2, 0)).Y, Is.GreaterThan(-10.67f), "its lower end is on the screen");

        Vector2[] dots = [.. game.CorrectSequence.Select(static dot => Player.PlaceOf(dot.Object))];
        // A place between two dots, clearly nearer to the fourth.
        dots[3] = Vector2.Lerp(dots[3], dots[4], 0.38f);
        // The way misses the centre of the fourth dot by 38 percent of the gap to the fifth, and
        // the pattern must still be taken as right.
        await Player.Drag(0.3, dots);
        await Until(static () => EpisodeStorage.FindConfig("EpisodeStory_Home_2")!.IsFinishedOnce);
    });

    private static bool IsBlocked => Scene.FindFirst<Blocker>() != null;

    /// <summary>Starts the story's game, and is done when the goal panel has been tapped away.</summary>
    private async Task<T> Begin<T>(string story) where T : BaseMiniGame
    {
        StoryManager.RunStory(EpisodeStorage.FindConfig(story)!, -1);
        // The tap comes only when the panel is waiting for it; an earlier one could be lost and
        // leave the game behind the panel.
        await Until(static () => Scene.FindFirst<T>() is { GoalPanel.IsWaiting: true });
        await Player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        return Scene.FindFirst<T>()!;
    }
}
