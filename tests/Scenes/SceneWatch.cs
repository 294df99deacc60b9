/*
 * Runs one scene in a desktop window without a person at the controls and saves numbered pictures
 * of it to a folder. Run reads the words of the command, opens the host and steps it while two
 * tasks advance side by side: the scene's own Play and the endless picture loop. The end of Play,
 * or of the window, ends both.
 */
using System.Globalization;
using Engine.Desktop;

namespace Lumora.Scenes;

/// <summary>Lets a scene play itself in a window and takes a picture every second or two, so that one can look at a lesson.</summary>
internal static class SceneWatch
{
    public const string Command = "watch";

    private const string Usage = "watch FOLDER SCENE [seconds between pictures, 1.5] [size, 720x1280]";

    public static int Run(string[] words)
    {
        // Needs a folder and the name of a known scene. Otherwise the usage is printed and the
        // result is 1.
        if (words is not [var folder, var name, .. var rest] || TestScene.Find(name) is not { } scene)
        {
            Console.Error.WriteLine(Usage);
            return 1;
        }
        // The invariant culture reads "1.5" alike on every machine, also where a comma is the
        // decimal sign.
        var every = rest is [var seconds, ..] ? double.Parse(seconds, CultureInfo.InvariantCulture) : 1.5;
        Directory.CreateDirectory(folder);
        var data = Directory.CreateTempSubdirectory("watch");
        using (scene)
        using (var host = new DesktopHost(scene.Options, StartOptions.Parse("--size", rest is [_, var size, ..] ? size : "720x1280", "--data", data.FullName)))
        {
            var play = scene.Play(new());
            // Not awaited, because its loop has no end. It moves on only as long as the host is
            // stepped below.
            _ = TakePictures();
            while (!play.IsCompleted && host.Step()) { }
            // A task wraps its failure in an AggregateException, so the inner one has the useful
            // message.
            if (play.Exception?.InnerException is { } failure)
                Console.Error.WriteLine(failure.Message);
        }
        data.Delete(recursive: true);
        return 0;

        async Task TakePictures()
        {
            for (var picture = 1; ; picture++)
            {
                await Wait.Seconds(every, Game.Running);
                await Player.TakePicture(Path.Combine(folder, $"{name}-{picture:00}.png"));
            }
        }
    }
}
