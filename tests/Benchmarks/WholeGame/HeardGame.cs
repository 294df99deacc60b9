/*
 * Plays a game with a furnished house through a fixed series of scenes and analyses the sound of
 * each. Listen orders the scenes, with unheard steps between them that bring the game to the right
 * page. Hear attaches a listener to the speakers for the length of one scene, then prints
 * loudness, peak and the clips played, and saves the samples if a folder was given.
 */
using Engine;
using Lumora.House;
using Lumora.Merge;
using Lumora.Playthrough;
using Lumora.Story;
using Velmoran;
using Velmoran.UI;

namespace Lumora.Benchmarks;

/// <summary>Measures what comes out of the speakers while the player changes pages, plays on the board and watches an episode.</summary>
internal sealed class HeardGame(TimedGame game, string? folder)
{
    public static void Run(string? folder)
    {
        if (folder is not null)
            Directory.CreateDirectory(folder);
        // The lambda's folder is the one that the game hands over for its save, and not the output
        // folder of the same name.
        using var game = new TimedGame(seed: 1, static folder => SavedHouse.Write(folder, current: Room.Hall), 540);
        new HeardGame(game, folder).Listen();
    }

    private void Listen()
    {
        game.Play(SensiblePlayer.Look);
        game.Play(static () => Wait.RealSeconds(10, Game.Running));
        Hear("Home", static () => Wait.RealSeconds(10, Game.Running));
        Hear("An episode", async () =>
        {
            StoryManager.RunStory(EpisodeStorage.EpisodeList.First(), -1);
            await SensiblePlayer.Await("it does not begin", static () => StoryManager.IsRunning);
            // The pattern takes in both pages, so the story must be over on either of them: null
            // && (PhonePage or MainPage).
            await game.She.PlayUntil(static () => StoryManager.Story == null && SensiblePlayer.Facing is PhonePage or MainPage);
        });
        // Goes to the main page unheard, so that the next scene holds only the change to the
        // board.
        game.Play(GoTo<MainPage>);
        Hear("Onto the board", GoTo<MergePage>);
        // After these minutes the player has furnished all that can be paid, and stays with the board.
        game.Play(() => game.She.PlayFor(TimeSpan.FromMinutes(5)));
        game.Play(() => game.She.PlayUntil(static () => BasePage.IsOpened<MergePage>() && BasePopup.IsStackEmpty));
        Hear("A minute of the board", () => game.She.PlayFor(TimeSpan.FromMinutes(1)));
        Hear("Home again", GoTo<MainPage>);
        Hear("The board again", GoTo<MergePage>);
    }

    private static async Task GoTo<T>() where T : BasePage
    {
        // A page that is already open is not opened again, but the six seconds pass in both cases.
        if (!BasePage.IsOpened<T>())
            await Page.OpenAsync<T>();
        await Wait.RealSeconds(6, Game.Running);
    }

    private void Hear(string name, Func<Task> flow)
    {
        var (measures, samples) = (new SoundMeasures(), new List<float>());
        var played = new Dictionary<Audio, string>();
        // The listener is set before the flow starts and cleared after it, so sound between scenes
        // enters no measure.
        game.Speakers.Listener = frame =>
        {
            // Sources are used again, so the clip is noted at once.
            foreach (var audio in Velmoran.SoundManager.SoundsAudio)
                played.TryAdd(audio, audio.AudioSource.Clip!.Name);
            samples.AddRange(frame);
            // Samples come in pairs, one for each of two channels, so the step is two.
            for (var i = 0; i < frame.Length; i += 2)
                measures.Hear(frame[i], frame[i + 1]);
        };
        game.Play(flow);
        game.Speakers.Listener = null;
        // A second has 96,000 samples, 48,000 pairs. The whole division drops the rest, so 144,000
        // print as 1 s. A peak of 0.5 becomes -6.0 dB.
        Console.WriteLine($"\n{name}: {samples.Count / 96_000} s, {measures.Loudness:0.0} LUFS, loudest {measures.Loudest:0.0}, peak {20 * Math.Log10(measures.Peak):0.0} dB, {measures.Sharpness * 100:0} % sharp");
        foreach (var line in measures.Loudnesses(10).Where(static (_, i) => i % 10 == 0).Chunk(20))
            Console.WriteLine("  " + string.Join(' ', line.Select(static loudness => $"{loudness,3:0}")));
        // Counts the noted Audio objects by clip name, each once however many frames it was heard
        // in, and prints the 24 commonest.
        Console.WriteLine("  " + string.Join(", ", played.Values.CountBy(static sound => sound).OrderByDescending(static sound => sound.Value).Take(24).Select(static sound => $"{sound.Value} {sound.Key}")));
        if (folder is not null)
            SoundTable.Save(Path.Combine(folder, name + ".wav"), samples.ToArray());
    }
}
