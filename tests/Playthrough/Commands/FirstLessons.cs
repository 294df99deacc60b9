/*
 * Plays the lessons in a windowed game with a simulated player and reports how far she got. Run
 * launches the game, then lets up to three tasks go side by side: the player's own play, the
 * picture taking and, for a clumsy player, stray taps. The player's play decides when the run is
 * over, and a shared token then ends the other two. The picture loop and the handset's hurry check
 * share the flag that marks a picture in progress.
 */
using Lumora.Meta;
using Lumora.Online;
using Lumora.Story;
using Lumora.Tutorials;

namespace Lumora.Playthrough;

/// <summary>Plays a new player's way through the first lessons, in a real window, and takes a picture whenever something else is asked for.</summary>
public sealed class FirstLessons(int seed, Diary diary, string folder)
{
    private const double Rest = 0.8;

    private readonly SensiblePlayer _she = new(seed, diary) { IsHurried = true };
    private readonly HashSet<TutorialId> _taught = [];
    private int _pictures;
    private bool _isTaking;

    /// <summary>A flow with missions, or null for the game's own flow.</summary>
    public string? Flow { get; init; }
    /// <summary>How many missions the player completes.</summary>
    public int Missions { get; init; }
    /// <summary>How many minutes the player plays in a flow without missions.</summary>
    public int Minutes { get; init; }
    /// <summary>Whether the player also taps at places that the lesson doesn't ask for.</summary>
    public bool IsClumsy { get; init; }
    public string Language { get; init; } = "en";

    // The tour has pictures of the stories.
    private bool IsBetweenLessons => StoryManager.IsRunning || (Flow is null && !TutorialController.IsRunning);
    /// <summary>
    /// A story can begin while a picture is being prepared, so the flag overrules it and the hurry
    /// waits until the picture is taken.
    /// </summary>
    private bool IsInAHurry => !_isTaking && IsBetweenLessons;

    public string Run(string size)
    {
        Directory.CreateDirectory(folder);
        using var data = Flow is null ? new() : RemoteFlow.MakeFolder(Flow);
        using var handset = new Handset(seed) { Folder = data.Path, IsInAHurry = () => IsInAHurry };
        var missions = 0;
        handset.LaunchInWindow(size, () =>
        {
            Preferences.SetText(PellkitConfig.OverrideLanguageKey, Language);
            TutorialController.Complete += id => _taught.Add(id);
            MissionsDataManager.MissionCompleted += _ => missions++;
        });
        handset.Play(async () =>
        {
            using var end = new CancellationTokenSource();
            var pictures = TakePictures(end.Token);
            var mischief = IsClumsy ? Fumble(end.Token) : Task.CompletedTask;
            // Neither goal ends the play in the middle of a lesson. With Minutes at 2 and no flow,
            // it goes on to 120 seconds or to the end of the lesson then running.
            await _she.PlayUntil(() => !TutorialController.IsRunning && (Flow is null ? Clock.RealTime >= Minutes * 60 : missions >= Missions));
            // Both loops end only through this token, so waiting for them first would never
            // return.
            await end.CancelAsync();
            await Task.WhenAll(pictures, mischief);
        });
        handset.Close();
        return $"lessons: {string.Join(", ", _taught)}; {diary.CountOf(Deeds.Lesson)} steps, {missions} missions, {_pictures} pictures in {folder}";
    }

    private async Task TakePictures(CancellationToken whilePlaying)
    {
        var last = "";
        while (!whilePlaying.IsCancellationRequested)
        {
            await Wait.RealSeconds(0.2, Game.Running);
            var now = Describe();
            // What is skipped between lessons doesn't become the last state, so a scene that
            // returns unchanged after a story gets no second picture.
            if (now == last || IsBetweenLessons)
                continue;
            last = now;
            await Wait.RealSeconds(Rest, Game.Running);
            _isTaking = true;
            await Wait.NextFrame(Game.Running);
            // Described again, because the scene may have changed during the rest.
            await Player.TakePicture(Path.Combine(folder, $"{++_pictures:000}-{Describe()}.png"));
            _isTaking = false;
        }
    }

    private async Task Fumble(CancellationToken whilePlaying)
    {
        var chance = new Random(seed);
        while (!whilePlaying.IsCancellationRequested)
        {
            await Wait.RealSeconds(chance.NextDouble() * 0.7, Game.Running);
            // Stray taps stay out of stories and of whatever the player is just doing.
            if (TutorialController.IsRunning && !StoryManager.IsRunning && _she.Doing is null)
                await new Player().Tap(new Vector2(chance.Next(Screen.Width), chance.Next(Screen.Height)));
        }
    }

    /// <summary>
    /// Absent parts drop out. A message box counts by the length of its longest text, so 42
    /// characters add "-42", and boxes of equal length look the same.
    /// </summary>
    private static string Describe() => string.Join("-", new[]
    {
        $"{TutorialController.CurrentTutorialId}", TutorialController.CurrentRunner?.Queue.Current?.GetType().Name,
        BasePage.TopPage?.Type.Name, BasePopup.Top is { } popup ? popup.Type.Name : null, BaseMessageBox.Top is { } box ? $"{box.AllBelow<Text>().Max(static text => text.Value.Length)}" : null,
    }.Where(static part => !string.IsNullOrEmpty(part)));
}
