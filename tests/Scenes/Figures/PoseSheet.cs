/*
 * Renders chosen clips and outfits of the figure in a desktop host and saves them as labelled PNG
 * pages. Run crosses clips, suits and frame numbers into one list of cells and cuts it into pages
 * of up to 24. For a page it builds the posed figures inside the game, captures the screen, and
 * passes the picture with the figures to Save, which draws a ground line and a label at each
 * figure's position. FindSkin supplies skins that the skeleton's data lacks, and these must be
 * injected before a look is applied.
 */
using System.Globalization;
using Engine.Desktop;
using Lumora.Heroine;
using SkiaSharp;

namespace Lumora.Scenes;

/// <summary>Photographs Nola's clips, a row of timed frames for each clip and outfit, standing on a line. It reads the content folder of the working
/// copy, so a changed drawing, skin or clip needs no build.</summary>
internal static class PoseSheet
{
    public const string Command = "poses";

    private const string Usage = "poses FILE.png OUTFIT[,OUTFIT ...] CLIP[,CLIP ...] [frames of each, 6]   ('All' outfits wear all hair and skin in turn)";
    private const int Columns = 6, Rows = 4;
    private const float Scale = 0.255f, ColumnWidth = 2.6f, RowHeight = 5.2f, Top = 5.5f;

    public static int Run(string[] words)
    {
        if (words is not [var file, var outfits, var clips, .. var rest])
        {
            Console.Error.WriteLine(Usage);
            return 1;
        }
        // Without a fourth word the count is 6, the number of columns, so one clip in one outfit
        // fills exactly one row.
        var count = rest is [var text, ..] ? int.Parse(text, CultureInfo.InvariantCulture) : Columns;
        var data = Directory.CreateTempSubdirectory("poses");
        using (var host = new DesktopHost(TrialEpisode.Options, StartOptions.Parse("--size", "1320x1760", "--data", data.FullName)))
        {
            var isMixed = outfits == "All";
            // The suits keep the order of the storage, not that of the words, and a name that
            // matches no suit adds no frames.
            var suits = SkinCategory.Suit.Storage()!.Items.Where(suit => isMixed || outfits.Split(',').Contains(suit.Name)).ToList();
            // The frame number runs fastest, then the suit, then the clip, so the frames of one
            // movement stand side by side.
            var frames = (from clip in clips.Split(',') from suit in suits from i in Enumerable.Range(0, count) select (clip, suit, i)).ToList();
            foreach (var (page, cells) in frames.Chunk(Columns * Rows).Index())
            {
                var figures = new List<(SceneObject Figure, string Label)>();
                host.Game.Play(async () =>
                {
                    foreach (var (place, (clip, suit, i)) in cells.Index())
                    {
                        var figure = Resources.Load<SceneObject>("Characters/Nola/StoryNolaView")!.Copy();
                        figure.SetLayer(LayerHelper.Page, withChildren: true);
                        // Place 7 is column 1 of row 1: x = (1 - 2.5) * 2.6 = -3.9 and y = 5.5 -
                        // 5.2 = 0.3. The division by Columns is a whole-number one and must come
                        // before the multiplication.
                        figure.Transform.Position = new((place % Columns - (Columns - 1) / 2f) * ColumnWidth, Top - place / Columns * RowHeight, 0);
                        figure.Transform.LocalScale = new(Scale, Scale, 1);
                        var skeleton = figure.Get<SkeletonAnimation>()!;
                        var entry = skeleton.SetAnimation(0, clip, false).SetMix(0);
                        // The times start at 0 and stop short of the end: 6 frames of a 1.2 second
                        // clip fall at 0, 0.2 and so on up to 1.0. A single frame is taken at 40%
                        // instead, since its share would otherwise be 0.
                        entry.Time = skeleton.Data!.FindClip(clip)!.Duration * (count == 1 ? 0.4f : (float)i / count);
                        // Disabled so that the pose stays at the time set above while the host
                        // steps.
                        skeleton.Enabled = false;
                        figures.Add((figure, string.Create(CultureInfo.InvariantCulture, $"{clip} {entry.Time:0.00} {suit.Name}")));
                        var look = new SkinModificationBuilder();
                        foreach (var storage in SkinStorage.SkinStorages)
                            look.Change(storage.Items[isMixed ? (suits.IndexOf(suit) + page) % storage.Items.Count : 0]);
                        // Comes after the loop over the storages, so that the suit asked for has
                        // the last word.
                        look.Change(suit);
                        foreach (var category in (SkinCategory[])[SkinCategory.Suit, SkinCategory.Hair, SkinCategory.Lumora, SkinCategory.Nose])
                            if (look.GetSkin(category) is { Length: > 0 } skin && skeleton.Data.FindSkin(skin) is null)
                                FindSkin(skin).InjectSkin(skeleton);
                        await look.ApplyTo(skeleton);
                    }
                });
                // The capture finishes only while the game steps. Reading Result before the two
                // steps would block the very thread that has to make them.
                var picture = Screen.Capture(Game.Running);
                host.Game.Step(0.01);
                host.Game.Step(0.01);
                // A single page keeps the given name. With 30 frames, sheet.png becomes
                // sheet-1.png with 24 cells and sheet-2.png with 6.
                Save(picture.Result!, figures, frames.Count <= Columns * Rows ? file : file.Replace(".png", $"-{page + 1}.png"));
                figures.ForEach(figure => figure.Figure.Destroy());
            }
        }
        // Waits until the using block has disposed the host, which was started with this folder as
        // its data folder.
        data.Delete(recursive: true);
        return 0;
    }

    /// <summary>Finds a skin by its name. One that the game downloads is read from the working copy.</summary>
    public static SeparatedSkinData FindSkin(string skin)
    {
        var remote = new AssetStore([new AssetFolder(Path.Combine(TrialContent.WorkingCopy, "Remote"))], Resources.Store);
        // The last part of the name is repeated as the file's name: "Costumes/Duck" gives
        // "Costumes/Duck/Duck". Without a slash LastIndexOf returns -1, so the whole name is
        // repeated.
        var file = $"{skin}/{skin[(skin.LastIndexOf('/') + 1)..]}";
        return Resources.Load<SeparatedSkinData>($"Characters/Nola/{file}") ?? remote.Load<SeparatedSkinData>($"Skins/{file}")!;
    }

    private static void Save(byte[] picture, List<(SceneObject Figure, string Label)> figures, string file)
    {
        using var image = SKImage.FromEncodedData(picture);
        using var sheet = SKSurface.Create(new SKImageInfo(image.Width, image.Height));
        using var font = new SKFont(SKTypeface.Default, 14);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        sheet.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default);
        // The picture is taken as 16 world units wide, so 1320 pixels give 82.5 pixels a unit.
        // World y grows upwards and picture y downwards, hence the minus sign for y below.
        var unit = image.Width / 16f;
        foreach (var (figure, label) in figures)
        {
            var (x, y) = (image.Width / 2f + figure.Transform.Position.X * unit, image.Height / 2f - figure.Transform.Position.Y * unit);
            sheet.Canvas.DrawLine(x - ColumnWidth / 2 * unit, y, x + ColumnWidth / 2 * unit, y, ink);
            sheet.Canvas.DrawText(label, x, y + 16, SKTextAlign.Center, font, ink);
        }
        using var png = sheet.Snapshot().Encode();
        File.WriteAllBytes(file, png.ToArray());
        Console.WriteLine(file);
    }
}
