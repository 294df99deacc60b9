using Engine.Desktop;
using Lumora.House;

namespace Lumora.Scenes;

/// <summary>Writes the album's pictures of every room, broken and in each of its styles, and takes a photograph of each room's.</summary>
public static class RoomStills
{
    public const string Command = "album";

    private const int Styles = 3;
    // The part of a room in the pictures: both halves, without ceiling and bare floor.
    private static readonly Rect View = new(-16, -8, 32, 18);

    public static int Run(string[] words)
    {
        if (words is not [var photographs])
        {
            Console.Error.WriteLine("album FOLDER");
            return 1;
        }
        Directory.CreateDirectory(photographs);
        var data = Directory.CreateTempSubdirectory("album");
        using (var host = new DesktopHost(TrialEpisode.Options, StartOptions.Parse("--size", "1080x1920", "--data", data.FullName)))
        {
            foreach (var config in RoomManager.RoomConfigs)
                for (var style = 0; style <= Styles; style++)
                    File.WriteAllText(FileOf(config.Room, style), Draw(config, style));
            foreach (var config in RoomManager.RoomConfigs)
                host.Game.Play(() => Photograph(config.Room, photographs), limit: FilmStrip.PatienceWithPictures);
        }
        data.Delete(recursive: true);
        return 0;
    }

    /// <param name="style">The style from 1, or 0 for the broken room.</param>
    private static string AddressOf(Room room, int style) => $"Collections/Rooms/{room}_{(style == 0 ? "Broken" : $"Tier{style}")}";

    /// <summary>The file of an album picture in the working copy. The Hall ships with the program, and so do its pictures.</summary>
    public static string FileOf(Room room, int style) =>
        Path.Combine(TrialContent.WorkingCopy, room == Room.Hall ? "Resources" : "Remote", AddressOf(room, style) + ".still.json");

    public static string Draw(RoomConfig config, int style)
    {
        var view = ReadWorkingCopy().Load<SceneObject>($"Rooms/{config.Room}/View")!.Copy().Get<RoomView>()!;
        if (style > 0)
            RoomsScene.Finish(view, style - 1);
        var pieces = StillWriter.PiecesOf(view.Object, View).ToArray();
        view.Object.Destroy();
        return $$"""
            // Written by the command "{{Command}}" of the test scenes.
            {
              "view": [{{View.X}}, {{View.Y}}, {{View.Width}}, {{View.Height}}], "pixelsPerUnit": 30,
              "pieces": [
                {{string.Join(",\n    ", pieces)}}
              ]
            }

            """;
    }

    // The content is read without bundles, so that a changed room needs no build.
    private static AssetStore ReadWorkingCopy() =>
        new([new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Remote")), new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Resources"))], Resources.Store);

    private static async Task Photograph(Room room, string folder)
    {
        const float Width = 12, Distance = 7;
        var store = ReadWorkingCopy();
        var sheet = new SceneObject("Sheet");
        for (var style = 0; style <= Styles; style++)
        {
            var picture = new SceneObject($"{style}", sheet) { Layer = LayerHelper.Page }.Add<SpriteRenderer>();
            picture.Sprite = store.Load<Sprite>(AddressOf(room, style));
            picture.Transform.Position = new(0, (Styles / 2f - style) * Distance, 0);
            picture.Transform.SetLocalScaleXY(Width / View.Width);
        }
        await Player.TakePicture(Path.Combine(folder, $"{room}.png"));
        sheet.Destroy();
    }
}
