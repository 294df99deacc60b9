/*
 * Plays the game in which the player dresses Nola level by level and then keeps the outfit or
 * starts over. Begin goes home, starts the party story and waits until the looks can be picked;
 * PickLook then plays one level, and "Reset" and "Done" follow the third. The tests tell apart
 * what Nola wears, what the player owns and what is unlocked in the salon, because a look is worn
 * as soon as it is picked but owned only when the outfit is kept.
 */
using Lumora.Heroine;
using Lumora.MiniGames;
using Lumora.Online;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class PickOutfitTests : EpisodeTest
{
    private static string? Hair => SkinModificationBuilder.Current.GetSkin(SkinCategory.Hair);

    [Test]
    public void OnlyTheOutfitKeptInTheEndIsOwned() => Run.Play(async () =>
    {
        var reports = new List<string>();
        PickOutfitStageAnalyticsHelper.GoalShowed += _ => reports.Add("goal");
        PickOutfitStageAnalyticsHelper.PlayClicked += _ => reports.Add("play");
        PickOutfitStageAnalyticsHelper.OutfitClicked += (_, level) => reports.Add($"{level}");
        PickOutfitStageAnalyticsHelper.ResetClicked += _ => reports.Add("reset");
        PickOutfitStageAnalyticsHelper.ConfirmClicked += _ => reports.Add("keep");
        PickOutfitStageAnalyticsHelper.Completed += _ => reports.Add("done");
        var game = await Begin();
        foreach (var look in (int[])[1, 1, 0])
            await Player.PickLook(game, look);
        await Player.Tap("Reset");
        // The second round can start only when the looks are back and the input is free again.
        await Until(() => game.PickOutfitPanel.IsShowed && Scene.FindFirst<Blocker>() == null);
        // The reset brings back the first hair and the least value that the bar shows.
        Assert.That((Hair, game.GoalProgressBar!.Value), Is.EqualTo(("Head/Hairstyles/Long", 0.1f)));

        foreach (var look in (int[])[1, 2, 1])
            await Player.PickLook(game, look);
        await Player.Tap("Done");
        await Until(static () => !StoryManager.IsRunning);
        Assert.That(((string[])["Hairstyles/Bun", "Lumora/Winged", "Lumora/Rosy"]).Select(static skin => IsHers("Head/" + skin)), Is.EqualTo([true, true, false]));
        // What was not kept is not lost: the sequins are not owned, but unlocked in the salon.
        Assert.That((IsHers("Costumes/Polka"), IsHers("Costumes/Sequins"), IsInSalon("Costumes/Sequins"), IsInSalon("Costumes/Jumpsuit")), Is.EqualTo((true, false, true, true)));
        Assert.That(BasePopup.Top, Is.Null, "nobody asks for a rating");
        // The reset goes back to level 0 without showing the goal or the play button again.
        Assert.That(string.Join(' ', reports), Is.EqualTo("goal play 0 1 2 reset 0 1 2 keep done"));
    }, limit: 90);

    [Test]
    public void NoTapCutsNolasReactionShort() => Run.Play(async () =>
    {
        var game = await Begin();
        var nola = Scene.FindFirst<StoryNolaView>()!.Skeleton.State;
        var idle = nola.GetCurrent(0)!.Clip.Name;
        await Player.Tap(Player.PlaceOf(game.PickOutfitPanel.Items[1].Object));
        // The reaction has begun when the clip is no longer the idle one. Its entry is held on to,
        // so it can be asked later whether it played to its end.
        await Until(() => nola.GetCurrent(0)!.Clip.Name != idle);
        var (reaction, task) = (nola.GetCurrent(0)!, game.GoalHeader!.GetBelow<Text>()!);
        // Taps on and on until the header names another goal, which is the sign of the next level.
        for (var first = task.Value; task.Value == first;)
            await Player.Tap(new Vector2(Screen.Width / 2f, Screen.Height / 2f));
        Assert.That(reaction.IsComplete, "only then comes the next level");
    });

    [Test]
    public void AVideoThatIsLeftKeepsTheLevelOpenAndOneThatIsWatchedIsEnough() => Run.Play(async () =>
    {
        var game = await Begin(withVideos: true);
        var panel = game.PickOutfitPanel;
        await Player.Tap(Player.PlaceOf(panel.Items[2].Object));
        await TrialAds.Leave(Player);
        await Until(static () => Scene.FindFirst<PopupMessage>() != null);
        // The video was not watched to its end, so the look is not put on and the level can still
        // be played.
        Assert.That((panel.IsBlockerShowed, Hair), Is.EqualTo((false, "Head/Hairstyles/Long")));

        // The video's screen is still closing.
        await Wait.Seconds(0.5, Game.Running);
        // Not awaited yet: the pick is finished only after the video, which has to be watched in
        // the meantime.
        var pick = Player.PickLook(game, 2);
        await TrialAds.Watch(Player);
        await pick;
        await Until(static () => Hair == "Head/Hairstyles/Bob");
        await Until(() => !panel.IsBlockerShowed);

        // Plays the two remaining levels, so that the reset can be reached.
        foreach (var look in (int[])[0, 0])
            await Player.PickLook(game, look);
        await Player.Tap("Reset");
        await Until(() => panel.IsShowed);
        // One watched video pays for the look in the next round too.
        Assert.That(panel.Items[2].IsAds, Is.False);
    });

    /// <summary>
    /// The exits fall at different moments, before a look is picked and after the tap on one.
    /// </summary>
    [TestCase(0, 0.1)]
    [TestCase(0, 1.5)]
    [TestCase(1, 0.1)]
    [TestCase(1, 0.7)]
    [TestCase(1, 2.4)]
    public void LeavingInTheMiddleLeavesNothingBehind(int looks, double seconds) => Run.Play(async () =>
    {
        await ReachHome();
        await Start(TrialParty.Story);
        await Until(static () => Scene.FindFirst<PickOutfitMiniGame>() != null);
        var game = Scene.FindFirst<PickOutfitMiniGame>()!;
        if (looks > 0)
        {
            await Player.BeginDressing();
            // A bare tap instead of PickLook, which would wait for the level to end and leave no
            // reaction to interrupt.
            await Player.Tap(Player.PlaceOf(game.PickOutfitPanel.Items[1].Object));
        }
        await Wait.Seconds(seconds, Game.Running);
        StoryManager.ExitFromEpisode();
        await Leave();
        await Wait.Seconds(1, Game.Running);
        // The picked hair is taken off and not owned, and the game itself is destroyed.
        Assert.That((Hair, IsHers("Head/Hairstyles/Bun"), game == null), Is.EqualTo(("Head/Hairstyles/Long", false, true)));
        var camera = CameraManager.GetFlatCamera(LayerHelper.Interactive, true)!;
        Assert.That((camera.ZoomFactor, camera.Transform.LocalPosition, Scene.FindFirst<Blocker>() == null), Is.EqualTo((1, Vector3.Zero, true)));
        Assert.That(VisualEffect.Blur!.Enabled, Is.False);
    });

    [Test]
    public void WildTappingLeadsThroughTheGameAndNowhereElse() => Run.Play(async () =>
    {
        await ReachHome();
        await Start(TrialParty.Story);
        var start = Clock.Time;
        var kept = 0;
        PickOutfitMiniGame.Confirm += items => kept += items.Count;
        // The limit on the game's clock turns a game that is stuck into a failed check instead of
        // an endless loop.
        while (StoryManager.IsRunning && Clock.Time - start < 60)
        {
            await Player.Tap(new Vector2(Chance.Range(20, Screen.Width - 20), Chance.Range(20, Screen.Height * 0.25f)));
            await Wait.Seconds(Chance.Range(0.01f, 0.2f), Game.Running);
        }
        // The items of all confirmations are added up, so keeping a second outfit would go beyond
        // three.
        Assert.That((kept, StoryManager.IsRunning), Is.EqualTo((3, false)));
    }, limit: 120);

    // An unknown id is left out of its look, a look without any id out of its level, and a level without any look out of the game.
    [TestCase("""{ "_choices": [{ "_skins": ["Nonsense", "Head/Hairstyles/Bun"] }, { "_skins": ["Nonsense"] }, { "_skins": ["Head/Hairstyles/Bob"] }] }, { "_choices": [] }""", 2)]
    [TestCase("""{ "_choices": [{ "_skins": ["Nonsense"] }] }""", 0)]
    public void FaultyLevelsShowWhatTheyHave(string levels, int looks) => Run.Play(async () =>
    {
        ExpectedErrors.AddRange(["There is no look", "no look to pick"]);
        await ReachHome();
        var data = Resources.Load<PickOutfitStageData>("MiniGames/PickOutfit/PartyStage")!;
        Json.Overwrite(data.Level!, $$"""{ "_levels": [{{levels}}] }""");
        await Start(TrialParty.Story);
        // With no look in any level there is nothing to play, and the story must end by itself.
        if (looks == 0)
        {
            await Until(static () => !StoryManager.IsRunning);
            return;
        }
        var game = await Player.BeginDressing();
        // In the first case the look with only an unknown id is gone, which leaves two of three.
        Assert.That(game.PickOutfitPanel.Items.Count(static item => item.IsShowed), Is.EqualTo(looks));
        await Player.PickLook(game, 0);
        // The second level is empty and left out, so a single pick leads straight to the question
        // whether to keep the outfit.
        Assert.That(game.ConfirmOutfitPanel.IsShowed);
    });

    /// <summary>
    /// False for an unknown skin too, so a misspelt name passes a check that expects false.
    /// </summary>
    private static bool IsHers(string skin) => SkinStorage.FindSkin(skin) is { } item && SkinDataManager.IsSkinPurchased(item.Category, skin);
    /// <summary>
    /// Unlocked means offered in the salon, not owned.
    /// </summary>
    private static bool IsInSalon(string skin) => SkinStorage.FindSkin(skin) is { } item && SkinDataManager.IsSkinUnlocked(item.Category, skin);

    private async Task<PickOutfitMiniGame> Begin(bool withVideos = false)
    {
        await ReachHome();
        if (withVideos)
            TrialAds.SwitchOn();
        await Start(TrialParty.Story);
        return await Player.BeginDressing();
    }
}
