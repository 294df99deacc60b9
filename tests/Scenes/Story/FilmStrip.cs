/*
 * Steps the game by hand through a shot, a clip or a trend video and lays the captured pictures on
 * one PNG sheet. Film sorts the words into options and names, finds out which of the three kinds
 * the name is, and pairs Frames, which plays and captures, with Save, which draws the sheet and
 * disposes the pictures. For an episode, a Framing watches beside the steps; its covers are drawn
 * over the pictures and its faults are printed as things to do. After filming, the exit code
 * depends on logged errors, not on these faults.
 */
using System.Globalization;
using Engine.Desktop;
using Lumora.Heroine;
using Lumora.MiniGames;
using Lumora.Story;
using SkiaSharp;

namespace Lumora.Scenes;

/// <summary>Photographs shots of an episode, a clip of a cartoon or a trend video through the game's camera, each on one sheet of timed frames. It
/// reads the content folder of the working copy, so a changed staging needs no build.</summary>
internal sealed class FilmStrip
{
    public const string Command = "strip";

    private const string Usage = "strip FOLDER EPISODE_OR_CLIP_OR_VIDEO [SHOT ...] [--every 0.5] [--from 0] [--to END] [--size 240x320] [--columns 8] [--outfit Tracksuit]";
    private const float LongestStep = 0.1f;

    /// <summary>The time to wait for the pictures of a full stage, in seconds of game time, which runs ahead while other threads draw them.</summary>
    internal const double PatienceWithPictures = 3600;

    /// <summary>
    /// The keys are also the list of known options: Film takes other words as the folder, the
    /// episode or a shot. Frames ends at the smaller of --to and the shot's length, so 1000 leaves
    /// the end to the length.
    /// </summary>
    private readonly Dictionary<string, string> _options = new()
    {
        ["--every"] = "0.5",
        ["--from"] = "0",
        ["--to"] = "1000",
        ["--size"] = "240x320",
        ["--columns"] = "8",
        ["--outfit"] = "Tracksuit",
    };

    private readonly List<string> _words = [];
    private DesktopHost _host = null!;
    private int _errors;
    /// <summary>
    /// Set by the callback of PlayAlone and cleared after each picture, so only the first picture
    /// after a reaction is labelled with it.
    /// </summary>
    private bool _hasReacted;
    private Framing? _framing;

    public static int Run(string[] words) => new FilmStrip().Film(words);

    private float Option(string name) => float.Parse(_options[name], CultureInfo.InvariantCulture);

    private int Film(string[] words)
    {
        // An option takes the word after it as its value: "out Home --every 0.25 Intro1" leaves
        // out, Home and Intro1 as plain words. An option in the last place has no value and counts
        // as a plain word.
        for (var i = 0; i < words.Length; i++)
            if (_options.ContainsKey(words[i]) && i + 1 < words.Length)
                _options[words[i]] = words[++i];
            else
                _words.Add(words[i]);
        if (_words is not [var folder, var episode, .. var shots])
        {
            Console.Error.WriteLine(Usage);
            return 1;
        }

        var data = Directory.CreateTempSubdirectory("strip");
        using (_host = new(TrialEpisode.Options, StartOptions.Parse("--size", _options["--size"], "--data", data.FullName)))
        {
            Log.Written += entry => _errors += entry.Level >= LogLevel.Error ? 1 : 0;
            Directory.CreateDirectory(folder);
            if (TrialTrend.Videos.FirstOrDefault(video => video.Animation == episode) is { } video)
            {
                SkinManager.InitFirstSession();
                var trend = new TrialTrend(video);
                _host.Game.Play(() => trend.Dress(_options["--outfit"]));
                Draw(false);
                Save(Frames(trend.Length, () => trend.Play().Forget()), Path.Combine(folder, episode.Replace('/', '-') + ".png"));
                return _errors == 0 ? 0 : 1;
            }
            TrialEpisode.Dress(_options["--outfit"]);
            Draw(false);
            if (Resources.Load<VideoClip>("Video/" + episode) is { } template)
            {
                var clip = template.Object.Copy().Get<VideoClip>()!;
                _host.Game.Play(clip.Dress);
                Save(Frames(clip.Length, clip.Begin), Path.Combine(folder, episode + ".png"));
                return _errors == 0 ? 0 : 1;
            }
            var scene = TrialEpisode.Load(episode);
            _host.Game.Play(() => TrialEpisode.Start(scene), limit: PatienceWithPictures);
            var staging = scene.Get<Cast>()!.Staging!;
            _framing = new(scene);
            // Watch gathers faults frame by frame while Frames steps the game, so it has to run
            // before the first shot is filmed.
            _framing.Watch().Forget();
            foreach (var shot in staging.Shots.Where(shot => shots.Count == 0 || shots.Contains(shot.Name)))
            {
                Save(Frames(scene, shot), Path.Combine(folder, $"{episode}-{shot.Name}.png"));
                // Part of the faults is found only once the shot's time has reached its length, so
                // a shot cut short by --to reports none. They must be read here, since Watch
                // clears them when the next shot begins.
                foreach (var fault in Option("--to") < shot.Length ? [] : _framing.Faults)
                    Console.WriteLine($"To do: in {shot.Name}, {fault}");
            }
            foreach (var fault in StagingCheck.FaultsOf(staging))
                Console.WriteLine($"To do: {fault}");
        }
        data.Delete(recursive: true);
        return _errors == 0 ? 0 : 1;
    }

    private List<(string Label, SKImage Picture, Rect[] Covers)> Frames(BaseEpisodeScene scene, Shot shot)
    {
        _host.Game.Play(() => TrialEpisode.LeadTo(scene, shot), limit: 600, frame: 3);
        _hasReacted = false;
        return Frames(shot.Length, () => TrialEpisode.PlayAlone(scene, shot.Name, () => _hasReacted = true).Forget(), TrialEpisode.LeadOf(scene, shot.Name));
    }

    private List<(string Label, SKImage Picture, Rect[] Covers)> Frames(float length, Action begin, float lead = 0)
    {
        var time = 0f;
        Begin(begin);
        // The lead passes before the count starts: 0.25 seconds go by as steps of 0.1, 0.1 and
        // 0.05, and time is still 0 afterwards.
        for (; lead > 0; lead -= LongestStep)
            _host.Game.Step(Math.Min(lead, LongestStep));
        // With a length of 2 and pictures every 0.5 there are six, from 0 to 2.5. The 0.001 keeps
        // rounding in the sum from dropping the last one.
        var frames = new List<(string, SKImage, Rect[])>();
        // The last frames show the rest after the shot.
        for (var next = Option("--from"); next <= Math.Min(Option("--to"), length + Option("--every")) + 0.001f; next += Option("--every"))
        {
            for (; next - time > LongestStep; time += LongestStep)
                _host.Game.Step(LongestStep);
            Draw(true);
            var picture = Screen.Capture(Game.Running);
            // This step draws the frame that Capture waits for, so the result is read only after
            // it. For a picture at 0 no time is left to pass, and the 0.0002 keeps the step above
            // zero.
            _host.Game.Step(Math.Max(0.0002f, next - time));
            Draw(false);
            frames.Add((string.Create(CultureInfo.InvariantCulture, $"{next:0.0#}{(_hasReacted ? " reaction" : "")}"), SKImage.FromEncodedData(picture.Result), [.. _framing?.ProgressBar ?? [], .. _framing?.Cards ?? []]));
            (time, _hasReacted) = (next, false);
        }
        return frames;
    }

    // The frames between the pictures need no drawing.
    private static void Draw(bool isOn) => CameraManager.GetCamera(LayerHelper.Interactive, useObjectLayer: true)!.Enabled = isOn;

    // The action runs inside a frame, as after a tap.
    private void Begin(Action action) => _host.Game.Play(async () =>
    {
        await Wait.NextFrame(Game.Running);
        action();
    });

    private void Save(List<(string Label, SKImage Picture, Rect[] Covers)> frames, string file)
    {
        var columns = Math.Min((int)Option("--columns"), frames.Count);
        var (width, height) = (frames[0].Picture.Width + 3, frames[0].Picture.Height + 3);
        using var sheet = SKSurface.Create(new SKImageInfo(columns * width, (frames.Count + columns - 1) / columns * height));
        using var font = new SKFont(SKTypeface.Default, 15);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        using var plate = new SKPaint { Color = SKColors.Black };
        using var cover = new SKPaint { Color = SKColors.White.WithAlpha(0x90) };
        sheet.Canvas.Clear(SKColors.Black);
        foreach (var (i, (label, picture, covers)) in frames.Index())
        {
            var (x, y) = (i % columns * width, i / columns * height);
            sheet.Canvas.DrawImage(picture, x, y, SKSamplingOptions.Default);
            // A unit is the picture's pixels per unit of the world, 240 / 16 = 15 for a picture
            // 240 wide. The world counts upwards and the sheet downwards, so a cover's top is
            // measured from the top of the view.
            foreach (var (unit, hidden) in covers.Select(hidden => (picture.Width / Framing.View.Width, hidden)))
                sheet.Canvas.DrawRoundRect(SKRect.Create(x + (hidden.X - Framing.View.X) * unit, y + (Framing.View.MaxY - hidden.MaxY) * unit, hidden.Width * unit, hidden.Height * unit), unit / 2, unit / 2, cover);
            sheet.Canvas.DrawRect(x, y, font.MeasureText(label) + 6, 18, plate);
            sheet.Canvas.DrawText(label, x + 3, y + 14, SKTextAlign.Left, font, ink);
            picture.Dispose();
        }
        using var png = sheet.Snapshot().Encode();
        File.WriteAllBytes(file, png.ToArray());
        Console.WriteLine(file);
    }
}
