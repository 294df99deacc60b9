/*
 * Plays the game as a player does, from the home page through every episode, and checks what the
 * story leaves behind: progress, rewards, unlocked persons and skins. ReachHome has to come first,
 * and each episode is then started, won and left before the next one. The last test plays nothing:
 * it compares the answers in the stage data with the shots that act them.
 */
using Lumora.Data;
using Lumora.Heroine;
using Lumora.Merge;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class ShippedEpisodesTests : EpisodeTest
{
    /// <summary>
    /// Only episodes with a valid scene reference can be played, so the others are left out.
    /// </summary>
    private static IEnumerable<EpisodeConfig> Episodes => EpisodeStorage.EpisodeList.Concat(DebugEpisodeStorage.Episodes).Where(static story => story.SceneReference.IsValid);

    [TestCase(false)]
    [TestCase(true)]
    public void EveryEpisodeIsPlayedToItsEnd(bool inSlices)
    {
        Run.Play(ReachHome);
        // The request for a rating would come before the next episode.
        RateUsDataManager.IsRateUsConfirmed = true;
        foreach (var story in Episodes.Where(story => !inSlices || story.SlicesCount > 1))
            Run.Play(async () =>
            {
                Earn(500);
                // An episode that is played whole runs once with -1 instead of the number of a
                // slice.
                foreach (var slice in inSlices ? Enumerable.Range(0, story.SlicesCount) : [-1])
                {
                    // Checked before every slice, so only the last one may finish the episode.
                    Assert.That(story.IsFinishedOnce, Is.False, story.Id);
                    await Start(story, slice);
                    await Player.WinEpisode();
                    await Leave();
                    Assert.That(story.NeedReward, story.Id);
                }
                // EpisodeStory_0_3 has its own totals. All the others must come to 3 and 9.
                Assert.That((story.IsFinishedOnce, story.GetChoicesProgress()), Is.EqualTo((true, story.Id == "EpisodeStory_0_3" ? (2, 4) : (3, 9))), story.Id);
                Assert.That(story.ChoicesReward is { } prize && TokensConfig.GetConfig(prize.Type, prize.Level) is not null, $"{story.Id} pays for all its answers");
                Assert.That(story.Config!.PersonToUnlock is var person && (person == Person.Unknown || person.IsUnlocked()), story.Id);
                Assert.That(story.SkinItems.Where(static item => !SkinDataManager.IsSkinUnlocked(item.Category, item.Skin)), Is.Empty, story.Id);
                Assert.That(Scene.FindFirst<BaseEpisodeScene>(), Is.Null, story.Id);
            }, limit: 300);
    }

    [Test]
    public void TheSecondEpisodeOpensTheWardrobeWhereItsOutfitIsOwned() => Run.Play(async () =>
    {
        await ReachHome();
        var home = BasePage.GetPage<MainPage>()!;
        Assert.That(home.LookButton.IsUnlocked, Is.False);
        Earn(50);
        await Start(EpisodeStorage.FindConfig("EpisodeStory_1_2")!);
        await Player.WinEpisode();
        await Leave();
        await GoHome();
        await Wait.Seconds(3, Game.Running);
        await Player.Tap(Player.PlaceOf(home.LookButton.Object));
        await Reach<SkinsPage>();
        var wardrobe = BasePage.GetPage<SkinsPage>()!.Panel;
        wardrobe.SetFilter(BaseSkinsFilterButton.All);
        // Takes the looks up to the first that is not purchased, so the owned ones must stand in
        // front, in this order.
        Assert.That(wardrobe.ListView.Placeholders.Select(static card => card.Data).TakeWhile(static look => look.IsPurchased).Select(static look => (look.Skin.Split('/')[^1], look.IsCurrent)),
            Is.EqualTo([("Blouse", true), ("Tracksuit", false)]));
    }, limit: 200);

    [Test]
    public void TheAnswerThatIsWrongIsTheOneThatIsActedAsAMishap()
    {
        foreach (var story in Episodes)
        {
            var staging = Addressables.Load<Cast>(story.SceneReference.Id).Result!.Staging!;
            var choices = story.DataReferences.Select(static data => Addressables.Load<BaseStageData>(data.Id).Result).OfType<ChoicesStageData>().ToList();
            var intros = staging.Shots.Where(static shot => shot.Name.StartsWith("Intro", StringComparison.Ordinal)).ToList();
            // Zip would silently drop what is left over on the longer side, so the counts are
            // compared first.
            Assert.That(choices, Has.Count.EqualTo(intros.Count), story.Id);
            foreach (var (data, intro) in choices.Zip(intros))
            {
                // The last character of the intro's name is the number of the choice: Intro2 leads
                // to L2, R2 and AD2. A shot that does not exist is dropped, so a choice may have
                // fewer than three answers.
                var acted = new[] { "L", "R", "AD" }.Select(side => staging.FindShot(side + intro.Name[^1])).OfType<Shot>().Select(static shot => !shot.Loses);
                Assert.That(data.Choices.Select(static choice => choice.IsCorrect), Is.EqualTo(acted), $"{story.Id}, {intro.Name}");
                // An answer needs a picture, or else a skeleton that really has the named clip.
                Assert.That(data.Choices.All(static choice => choice.Sprite != null || choice.SkeletonAsset!.FindClip(choice.Animation) is not null), story.Id);
            }
        }
    }
}
