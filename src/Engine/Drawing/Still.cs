using System.Numerics;
using Newtonsoft.Json.Linq;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Reads "name.still.json": one sprite that is put together from other drawings, on another thread when it is needed.
/// <code>
/// {
///   "view": [-8, -10, 16, 20], "pixelsPerUnit": 50,   // left, bottom, width and height, in units
///   "blur": 0.2,                                      // in units
///   "pieces": [["Sets/Park/Sun", "#FFFFFFFF", 2, [0, 0, 3, 0, 0, 3, 3, 3]]]
/// }
/// </code>
/// The pieces lie from back to front. Each has a picture, its colour, and the net on which it is stretched: how many points a row has, and x and y of
/// them all, from the picture's lower left. A file that names another still in "from" shows the pieces of that one.
/// <see cref="StillWriter"/> makes the pieces from a scene.
/// </summary>
internal static class Still
{
    private sealed record Piece(VectorPicture Picture, Color32 Color, int Columns, SKPoint[] Points)
    {
        public int Rows => Points.Length / Columns;

        /// <summary>The number of pixels in the finished picture for each pixel of the piece, along both of its sides.</summary>
        public Vector2 Stretch => new Vector2(SKPoint.Distance(Points[0], Points[Columns - 1]), SKPoint.Distance(Points[0], Points[^Columns])) / Picture.Size;
    }

    public const string Ending = ".still.json";

    // Only plain gradients are stretched further than this, and they need no more pixels for it.
    private const float FinestScale = 4;
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    public static Sprite Read(AssetFile file)
    {
        var json = file.Json;
        json.Expect(fault => file.Store.Report($"{file.Name}: {fault}"), "a still", "from", "view", "pixelsPerUnit", "blur", "pieces");
        if (json["view"]?.ToObject<float[]>() is not [var left, var bottom, > 0 and var width, > 0 and var height])
            throw new FormatException("its view wants left, bottom, width and height");
        var perUnit = json["pixelsPerUnit"].ToNumber(40);
        var size = Vector2.Round(new Vector2(width, height) * perUnit);
        var blur = json["blur"].ToNumber(0) * perUnit;
        if ((string?)json["from"] is { } from)
            json = JsonText.Parse(AssetFile.TextOf(file.Store.Read(from + Ending) ?? throw new FormatException($"there is no still {from}")), from);

        List<Piece> pieces = [];
        foreach (var piece in json["pieces"] ?? new JArray())
        {
            SKPoint[] points = [.. piece[3]!.Values<float>().Chunk(2).Select(p => new SKPoint((p[0] - left) * perUnit, (bottom + height - p[1]) * perUnit))];
            if (points.All(static p => p.X < 0) || points.All(static p => p.Y < 0) || points.All(p => p.X > size.X) || points.All(p => p.Y > size.Y))
                continue;
            if (file.Store.Load<Sprite>((string)piece[0]!)?.Vector is { } picture)
                pieces.Add(new(picture, piece[1].ToColor(), (int)piece[2]!, points));
            else
                file.Store.Report($"{file.Name}: there is no drawing {piece[0]}");
        }
        return new(VectorPicture.Painted(file.Name, Sprite.BundleOf(file), size, perUnit, canvas => Paint(canvas, pieces, size, blur)));
    }

    /// <summary>The addresses of the drawings that a shipped <see cref="Still"/> is made of. Empty for any other picture.</summary>
    public static async Task<string[]> PiecesOf(string address)
    {
        if (Resources.ReadText(address + Ending) is not { } text)
            return [];
        return await OtherThread.Run(() => Task.FromResult((JsonText.Parse(text, address)["pieces"] ?? new JArray()).Select(static piece => (string)piece[0]!).Distinct().ToArray()));
    }

    private static void Paint(SKCanvas canvas, List<Piece> pieces, Vector2 size, float blur)
    {
        var images = pieces.GroupBy(static piece => piece.Picture).AsParallel()
            .Select(uses => (uses.Key, Image: Draw(uses.Key, uses.Select(static use => use.Stretch).Aggregate(Vector2.Max))))
            .ToDictionary(static drawn => drawn.Key, static drawn => drawn.Image);

        using var blurring = new SKPaint { ImageFilter = SKImageFilter.CreateBlur(blur, blur, SKShaderTileMode.Clamp, null, new SKRect(0, 0, size.X, size.Y)) };
        if (blur > 0)
            canvas.SaveLayer(blurring);
        foreach (var piece in pieces)
            Lay(canvas, piece, images[piece.Picture]);
        if (blur > 0)
            canvas.Restore();
        foreach (var image in images.Values)
            image.Dispose();
    }

    private static SKImage Draw(VectorPicture picture, Vector2 scale)
    {
        var cut = picture.Padding;
        var drawn = picture.Size - new Vector2(cut.X + cut.Z, cut.Y + cut.W);
        var pixels = Vector2.Max(Vector2.One, Vector2.Round(drawn * Vector2.Min(scale, new(FinestScale))));
        using var surface = SKSurface.Create(new SKImageInfo((int)pixels.X, (int)pixels.Y, SKColorType.Rgba8888, SKAlphaType.Premul));
        surface.Canvas.Scale(pixels.X / drawn.X, pixels.Y / drawn.Y);
        surface.Canvas.Translate(-cut.X, -cut.W);
        picture.Paint(surface.Canvas);
        return surface.Snapshot();
    }

    // The edges are hard, as on the GPU, because smooth ones would leave seams between tiles.
    private static void Lay(SKCanvas canvas, Piece piece, SKImage image)
    {
        var (columns, rows, color) = (piece.Columns, piece.Rows, piece.Color);
        using var tint = color == Color32.White ? null : SKColorFilter.CreateBlendMode(new SKColor(color.R, color.G, color.B, color.A), SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = tint };
        // A parallelogram needs no net, which is much faster.
        if (piece.Points is [var lowerLeft, var lowerRight, var upperLeft, var upperRight] && (upperRight - upperLeft - lowerRight + lowerLeft).Length < 1)
        {
            var (across, down) = (upperRight - upperLeft, lowerLeft - upperLeft);
            canvas.Save();
            canvas.Concat(new SKMatrix(across.X / image.Width, down.X / image.Height, upperLeft.X, across.Y / image.Width, down.Y / image.Height, upperLeft.Y, 0, 0, 1));
            canvas.DrawImage(image, 0, 0, Smooth, paint);
            canvas.Restore();
            return;
        }

        using var shader = paint.Shader = image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, Smooth);
        var places = Enumerable.Range(0, piece.Points.Length)
            .Select(i => new SKPoint(image.Width * (i % columns) / (columns - 1f), image.Height * (1 - i / columns / (rows - 1f))));
        var corners = Enumerable.Range(0, columns * (rows - 1)).Where(i => i % columns < columns - 1)
            .SelectMany(i => (int[])[i, i + columns, i + 1, i + 1, i + columns, i + columns + 1]);
        using var net = SKVertices.CreateCopy(SKVertexMode.Triangles, piece.Points, [.. places], null, [.. corners.Select(static i => (ushort)i)]);
        canvas.DrawVertices(net, SKBlendMode.Modulate, paint);
    }
}
