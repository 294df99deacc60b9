/*
 * Lists the drawings a scene shows inside a view, as JSON lines in the form Still reads as pieces.
 * Renderers are sorted from back to front, and the private overload gives the pieces of each in
 * the renderer's own space. The query then moves the points to world space and drops pieces that
 * are fully transparent or outside the view.
 */
using System.Globalization;
using System.Numerics;

namespace Engine;

/// <summary>Lists which drawings a scene shows at this moment, and where. They are the pieces of a <see cref="Still"/>.</summary>
public static class StillWriter
{
    private readonly record struct Piece(Sprite Sprite, Color32 Color, int Columns, Vector3[] Points);

    /// <summary>Gives one line for each plain sprite and each part of a figure inside the view, from back to front.</summary>
    public static IEnumerable<string> PiecesOf(SceneObject scene, Rect view) =>
        from renderer in scene.AllBelow<Renderer>(inactive: false).OrderBy(static r => r.SortingOrder).ThenByDescending(static r => r.Transform.Position.Z)
        from piece in PiecesOf(renderer)
        let points = Array.ConvertAll(piece.Points, point => Vector3.Transform(point, renderer.Transform.World))
        where piece.Color.A > 0 && Touches(points, view)
        select Line(piece with { Points = points });

    private static IEnumerable<Piece> PiecesOf(Renderer renderer)
    {
        if (renderer is SpriteRenderer { Enabled: true, Sprite: { } sprite, DrawMode: SpriteDrawMode.Simple } picture)
        {
            var side = new Vector3(picture.FlipX ? -1 : 1, picture.FlipY ? -1 : 1, 0);
            // Vertices lie around the pivot, so negating an axis mirrors the picture about it.
            return [Quad(sprite, picture.Color, [.. sprite.Vertices.Select(corner => new Vector3(corner, 0) * side)])];
        }
        if (renderer is not SkeletonAnimation figure)
            return [];
        figure.Settle();
        // A mesh's row length is the count of points whose share has the first one's Y, which
        // needs a regular grid.
        return Game.Current.Part<FigureWriter>().Pieces(figure.Skeleton).Select(static part => part.Attachment is MeshAttachment mesh
            ? new(mesh.Sprite, part.Color, mesh.Shares.Count(share => share.Y == mesh.Shares[0].Y), part.Points)
            : Quad(part.Attachment.Sprite, part.Color, part.Points));
    }

    /// <summary>
    /// Corners 0, 1, 2, 3 run clockwise from the lower left; a net wants rows from the bottom up,
    /// hence 0, 3, 1, 2.
    /// </summary>
    private static Piece Quad(Sprite sprite, Color32 color, Vector3[] clockwise) => new(sprite, color, 2, [clockwise[0], clockwise[3], clockwise[1], clockwise[2]]);

    /// <summary>
    /// Compares extents, so a picture that surrounds the view counts too.
    /// </summary>
    private static bool Touches(Vector3[] points, Rect view) =>
        points.Any(p => p.X > view.X) && points.Any(p => p.X < view.X + view.Width) && points.Any(p => p.Y > view.Y) && points.Any(p => p.Y < view.Y + view.Height);

    private static string Line(Piece piece)
    {
        // The invariant culture keeps a decimal comma from splitting one number into two.
        var (c, numbers) = (piece.Color, piece.Points.SelectMany(static p => (float[])[p.X, p.Y]).Select(static n => n.ToString("0.###", CultureInfo.InvariantCulture)));
        return string.Create(CultureInfo.InvariantCulture,
            $"[\"{AssetStore.AddressOf(piece.Sprite)}\", \"#{c.R:X2}{c.G:X2}{c.B:X2}{c.A:X2}\", {piece.Columns}, [{string.Join(",", numbers)}]]");
    }
}
