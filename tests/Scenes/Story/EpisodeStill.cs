/*
 * Runs the game in its own host with a throwaway data folder, brings an episode to a chosen second
 * of a shot, and writes what the stage then holds as three JSON stills into the working copy. Run
 * decides by the number of words: two only photograph, five or more first go through Take, which
 * hands the camera's place to Write. Photograph comes last in either case and loads the three
 * stills from the Resources folder that Write fills.
 */
using System.Globalization;
using Engine.Desktop;

namespace Lumora.Scenes;

/// <summary>Writes an episode's splash and its two banners from one moment of its staging, and takes a photograph of all three. Stills that were
/// finished by hand are only photographed.</summary>
internal static class EpisodeStill
{
    public const string Command = "still";

    private const string Usage = "still PHOTOGRAPH.png EPISODE SHOT SECOND OUTFIT [how far right of the camera] [y of the banner's middle]\nstill PHOTOGRAPH.png EPISODE   (photographs what is there)";
    // The size of the splash, in units of the world. The curtain shows the middle 16 of them on a 9:16 screen.
    private const float Width = 21.6f, Height = 28.8f, BannerWidth = 18, BannerHeight = 9;

    public static int Run(string[] words)
    {
        // Three or four words match neither form, so they end here with the usage and exit code 1,
        // before a host or a folder exists.
        if (words is not ([_, _] or [_, _, _, _, _, ..]))
        {
            Console.Error.WriteLine(Usage);
            return 1;
        }
        var (photograph, episode) = (words[0], words[1]);
        var data = Directory.CreateTempSubdirectory("still");
        using (var host = new DesktopHost(TrialEpisode.Options, StartOptions.Parse("--size", "540x960", "--data", data.FullName)))
        {
            // The record leaves out words[0], the photograph's name, and keeps the rest as typed,
            // so it tells how to take the same still again.
            if (words is [_, _, var shot, var second, var outfit, .. var shifts])
                Take(host, episode, shot, Number(second), outfit, shifts, string.Join(' ', words[1..]));
            host.Game.Play(() => Photograph(episode, photograph));
        }
        data.Delete(recursive: true);
        return 0;
    }

    private static void Take(DesktopHost host, string episode, string shot, float second, string outfit, string[] shifts, string taken)
    {
        TrialEpisode.Dress(outfit);
        var scene = TrialEpisode.Load(episode);
        scene.CameraController.Camera!.ScreenCamera.Enabled = false;
        host.Game.Play(() => TrialEpisode.Start(scene), limit: FilmStrip.PatienceWithPictures);
        TrialEpisode.Play(scene, shot).Forget();
        // The seconds count from the end of the shot's lead: with a lead of 1.5 and SECOND 2, the
        // scene is read 3.5 seconds after Play began.
        host.Game.Play(() => Wait.Seconds(TrialEpisode.LeadOf(scene, shot) + second, Game.Running), frame: 0.05);

        var middle = scene.CameraController.Position.AsVector2() + new Vector2(Number(shifts.ElementAtOrDefault(0) ?? "0"), 0);
        Write(scene.Object, episode, middle, Number(shifts.ElementAtOrDefault(1) ?? "2.5"), taken);
    }

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);

    private static void Write(SceneObject scene, string episode, Vector2 middle, float bannerY, string taken)
    {
        var folder = Directory.CreateDirectory(Path.Combine(TrialContent.WorkingCopy, "Resources", "Stills", episode)).FullName;
        var view = new Rect(middle.X - Width / 2, middle.Y - Height / 2, Width, Height);
        // The banner follows the splash sideways, but its height is a place in the world: the
        // default 2.5 makes it reach from -2 to 7, wherever the camera stands.
        var banner = $"\"from\": \"Stills/{episode}/Splash\", {View(new(middle.X - BannerWidth / 2, bannerY - BannerHeight / 2, BannerWidth, BannerHeight))}";
        File.WriteAllText(Path.Combine(folder, "Splash.still.json"), $$"""
            // Written by the command "{{Command}}" of the test scenes, with: {{taken}}
            {
              {{View(view)}}, "pixelsPerUnit": 50,
              "pieces": [
                {{string.Join(",\n    ", StillWriter.PiecesOf(scene, view))}}
              ]
            }

            """);
        File.WriteAllText(Path.Combine(folder, "Banner.still.json"), $"{{ {banner}, \"pixelsPerUnit\": 27 }}\n");
        File.WriteAllText(Path.Combine(folder, "BannerBlurred.still.json"), $"{{ {banner}, \"pixelsPerUnit\": 12, \"blur\": 0.3 }}\n");

        static string View(Rect r) => string.Create(CultureInfo.InvariantCulture, $"\"view\": [{r.X:0.##}, {r.Y:0.##}, {r.Width}, {r.Height}]");
    }

    private static async Task Photograph(string episode, string file)
    {
        var store = new AssetStore([new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Resources"))], Resources.Store);
        // At 16 units wide, a splash of 21.6 × 28.8 is 21.3 high and ends at about -7.2. The
        // banners, 4 high at width 8, begin at -7.5, so nothing overlaps.
        foreach (var (name, x, y, width) in new[] { ("Splash", 0, 3.5f, 16), ("Banner", -4, -9.5f, 8), ("BannerBlurred", 4, -9.5f, 8) })
        {
            var picture = new SceneObject(name) { Layer = LayerHelper.Page }.Add<SpriteRenderer>();
            picture.Sprite = store.Load<Sprite>($"Stills/{episode}/{name}");
            picture.Transform.Position = new(x, y, 0);
            picture.Transform.SetLocalScaleXY(width / picture.Size.X);
        }
        await Player.TakePicture(file);
    }
}
