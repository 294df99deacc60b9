/*
 * Checks how the stages of a story make, show, keep and destroy their mini games. NotedGame and
 * NotedGameStage write what happens to them into _heard, together with the static events of the
 * games and the story. Begin builds a story from a string of letters, and the tests win or lose
 * the current game and compare the notes. Heard is satisfied by a note that is already there, so
 * _heard has to be cleared before waiting for the same note again.
 */
using System.Reflection;
using Lumora.MiniGames;
using Lumora.Scenes;
using Lumora.Story;

namespace Lumora.Tests;

public class MiniGameStageTests : GameTest
{
    private sealed class NotedGame : BaseMiniGame
    {
        public bool IsFinished { get; private set; }

        /// <summary>
        /// Collects the copies made for the stages, so the tests can also count those that are out
        /// of sight.
        /// </summary>
        protected override void OnWake() => _made.Add(this);

        public override async Task RunGame()
        {
            // "stale" would show that a game which was already won is played again instead of a
            // fresh copy.
            _heard.Add(IsFinished ? "stale" : "play");
            await Wait.NextFrame(Alive);
            if (_breaks)
            {
                // Blocks the input before it fails, so the test can see that the blocker does not
                // outlive the broken game.
                BlockInput();
                throw new InvalidOperationException("The washcloth is lost.");
            }
        }

        public void Win()
        {
            // Set before OnComplete, which can already lead on to the next stage.
            IsFinished = true;
            OnComplete();
        }

        public void Lose() => OnFail();
    }

    private sealed class NotedGameData : BaseMiniGameStageData<NotedGame>
    {
        public override void AddStages(EpisodeConfig episode) => episode.AddStage(new NotedGameStage(episode, this));
    }

    private sealed class NotedGameStage(EpisodeConfig episode, NotedGameData data) : BaseMiniGameStage<NotedGameData, NotedGame>(episode, data)
    {
        protected override async Task IntroAnimation()
        {
            _heard.Add("intro");
            await Wait.NextFrame(Episode.WhileLoaded);
        }
    }

    private static List<string> _heard = [];
    private static List<NotedGame> _made = [];
    private static bool _breaks;

    /// <summary>
    /// A destroyed game compares equal to null, so only living copies remain.
    /// </summary>
    private static NotedGame[] Copies => [.. _made.Where(static game => game != null)];

    [SetUp]
    public void Listen()
    {
        (_heard, _made, _breaks) = ([], [], false);
        BaseMiniGame.Started += static _ => _heard.Add("started");
        BaseMiniGame.Showed += static _ => _heard.Add("showed");
        BaseMiniGame.Destroyed += static _ => _heard.Add("destroyed");
        EpisodeConfig.StaticComplete += static _ => _heard.Add("story over");
    }

    [Test]
    public void AGameWaitsOutOfSightAndIsPlayedInItsTurn() => Run.Play(async () =>
    {
        var story = Begin("gg");
        // Both copies exist as soon as the story begins, but neither is active before its turn.
        Assert.That(Copies.Select(static game => game.Object.Active), Is.EqualTo([false, false]));
        await Heard("showed");
        Assert.That(_heard, Is.EqualTo(["intro", "started", "play", "showed"]));

        _heard.Clear();
        Current(story).Win();
        await Heard("showed");
        Assert.That(Copies.Count(static game => game.Object.Active), Is.EqualTo(1), "the first one is kept, and switched off");
        Current(story).Win();
        Assert.That(_heard, Is.EqualTo(["intro", "started", "play", "showed", "story over"]));

        story.UnloadStory(byUser: true);
        await Wait.NextFrame(Game.Running);
        // Unloading destroys the game that was won and switched off as well as the last one.
        Assert.That((Copies.Length, _heard.Count(static what => what == "destroyed")), Is.EqualTo((0, 2)));
    });

    [Test]
    public void FallingBackGivesAFreshGameToEveryStageBehindTheCheckpoint() => Run.Play(async () =>
    {
        var story = Begin("g|gg");
        // Wins the game before the checkpoint and the first one behind it, so that the third is
        // the one that is lost.
        for (var i = 0; i < 2; i++)
        {
            await Heard("showed");
            _heard.Clear();
            Current(story).Win();
        }
        await Heard("showed");
        Current(story).Lose();

        _heard.Clear();
        story.StageController.PreRestartAll();
        story.StageController.Restart(save: false).Forget();
        await Heard("showed");
        // The two games behind the checkpoint are destroyed. The first of them starts again
        // without its intro.
        Assert.That(_heard, Is.EqualTo(["destroyed", "destroyed", "started", "play", "showed"]));
        _heard.Clear();
        Current(story).Win();
        await Heard("showed");
        // Three copies: the one kept from before the checkpoint and two new ones. The last game
        // plays its intro as usual.
        Assert.That((_heard, Copies.Length), Is.EqualTo((new[] { "intro", "started", "play", "showed" }, 3)));
    });

    [Test]
    public void ABrokenOrMissingGameIsPassedOver() => Run.Play(async () =>
    {
        Resources.Load<SceneObject>("UI/Cameras")!.Copy();
        _breaks = true;
        Begin("g-");
        await Heard("story over");
        await Wait.NextFrame(Game.Running);
        // One error for the game that throws and one for the game without a template; the story
        // still reaches its end.
        Assert.That((Run.Errors.Count(), Scene.FindFirst<Blocker>() == null), Is.EqualTo((2, true)));
    });

    /// <summary>
    /// Works only while a game's stage is the current one; on a checkpoint the cast fails.
    /// </summary>
    private static NotedGame Current(EpisodeConfig story) => ((NotedGameStage)story.StageController.CurrentStage).MiniGame!;
    private static Task Heard(string what) => Wait.Until(() => _heard.Contains(what), Game.Running);

    /// <param name="list">Each letter is a game, a bar is a checkpoint, and a dash is a game without a template.</param>
    private static EpisodeConfig Begin(string list)
    {
        var template = SceneObject.Template("Game").Add<NotedGame>();
        var story = TrialStory.Of(episode => [.. list.Select(IStage (kind) => kind == '|' ? new CheckPointStage(episode) : new NotedGameStage(episode, DataOf(kind == 'g' ? template : null)))]);
        story.Init(-1);
        return story;
    }

    private static NotedGameData DataOf(NotedGame? template)
    {
        var data = new NotedGameData();
        // The field is private in the base class and is found by its name, so renaming it there
        // breaks this line.
        typeof(BaseMiniGameStageData<NotedGame>).GetField("_level", BindingFlags.Instance | BindingFlags.NonPublic)!.SetValue(data, template);
        return data;
    }
}
