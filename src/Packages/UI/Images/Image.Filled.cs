using System.Numerics;
using Engine;

namespace Velmoran.UI;

// Shows a share of the picture: along an axis, or as the hand of a clock uncovers it.
partial class Image
{
    /// <summary>The smallest share that is drawn. A share that lacks less than this counts as the whole.</summary>
    private const float LeastFill = 0.001f;

    /// <summary>A rectangle of the picture and its place in the texture, as left, bottom, right and top.</summary>
    private readonly record struct Piece(Vector4 Place, Vector4 Uv)
    {
        public Piece Part(float left, float right, float bottom, float top) =>
            new(Part(Place, left, right, bottom, top), Part(Uv, left, right, bottom, top));

        private static Vector4 Part(Vector4 edges, float left, float right, float bottom, float top)
        {
            var (width, height) = (edges.Z - edges.X, edges.W - edges.Y);
            return new(edges.X + width * left, edges.Y + height * bottom, edges.X + width * right, edges.Y + height * top);
        }
    }

    private void AddFilled(Sprite sprite)
    {
        var whole = new Piece(DrawingDimensions(sprite), sprite.OuterUv);
        var fill = _fillAmount;
        switch (_fillMethod)
        {
            case FillMethod.Horizontal:
                AddPiece(_fillOrigin == 1 ? whole.Part(1 - fill, 1, 0, 1) : whole.Part(0, fill, 0, 1));
                break;
            case FillMethod.Vertical:
                AddPiece(_fillOrigin == 1 ? whole.Part(0, 1, 1 - fill, 1) : whole.Part(0, 1, 0, fill));
                break;
            case var _ when fill >= 1:
                AddPiece(whole);
                break;
            case FillMethod.Radial90:
                AddCut(whole, fill, _fillOrigin);
                break;
            case FillMethod.Radial180:
                for (var side = 0; side < 2; side++)
                {
                    var isFirst = side == (_fillOrigin > 1 ? 1 : 0);
                    var half = _fillOrigin % 2 == 0
                        ? isFirst ? whole.Part(0, 0.5f, 0, 1) : whole.Part(0.5f, 1, 0, 1)
                        : isFirst ? whole.Part(0, 1, 0.5f, 1) : whole.Part(0, 1, 0, 0.5f);
                    AddCut(half, fill * 2 - (_fillClockwise ? side : 1 - side), (_fillOrigin + side + 3) % 4);
                }
                break;
            case FillMethod.Radial360:
                for (var corner = 0; corner < 4; corner++)
                {
                    var (x, y) = (corner < 2 ? 0 : 0.5f, corner is 0 or 3 ? 0 : 0.5f);
                    var turn = (corner + _fillOrigin) % 4;
                    AddCut(whole.Part(x, x + 0.5f, y, y + 0.5f), fill * 4 - (_fillClockwise ? turn : 3 - turn), (corner + 2) % 4);
                }
                break;
        }
    }

    private void AddPiece(Piece piece) => _vertexHelper.AddQuad(
        new(piece.Place.X, piece.Place.Y), new(piece.Place.Z, piece.Place.W), _color, new(piece.Uv.X, piece.Uv.Y), new(piece.Uv.Z, piece.Uv.W));

    /// <summary>
    /// Adds the visible part of a piece that is filled as the hand of a clock would uncover it, turning around one of the piece's corners.
    /// </summary>
    private void AddCut(Piece piece, float fill, int corner)
    {
        fill = fill.Clamp01();
        if (fill < LeastFill)
            return;
        var inverted = _fillClockwise != (corner % 2 == 1);
        if (!inverted && fill > 1 - LeastFill)
        {
            AddPiece(piece);
            return;
        }
        var (sin, cos) = MathF.SinCos((inverted ? 1 - fill : fill) * MathF.PI / 2);
        Span<Vector3> places = stackalloc Vector3[4], uvs = stackalloc Vector3[4];
        SetCorners(places, piece.Place);
        SetCorners(uvs, piece.Uv);
        CutCorner(places, cos, sin, inverted, corner);
        CutCorner(uvs, cos, sin, inverted, corner);
        _vertexHelper.AddQuad(places, _color, uvs);
        if (fill < 1)
            AddSoftEdge(piece, new Vector2(cos, sin) / MathF.Max(cos, sin), inverted, corner);
    }

    /// <summary>
    /// Lets the slanting edge of a filling that turns like the hand of a clock fade out within one pixel, because it would otherwise show steps.
    /// </summary>
    /// <param name="hand">The end of the hand, seen from the centre of its turn, in shares of the piece.</param>
    private void AddSoftEdge(Piece piece, Vector2 hand, bool inverted, int corner)
    {
        if (FlatCamera is not { ScreenCamera: var camera })
            return;

        // The far side of the soft edge is the hand moved a pixel into the free part, and no longer than the piece.
        var (free, along, across) = inverted ? (Vector2.UnitX, hand.X, hand.Y) : (Vector2.UnitY, hand.Y, hand.X);
        Vector2 size = new(MathF.Abs(piece.Place.Z - piece.Place.X), MathF.Abs(piece.Place.W - piece.Place.Y));
        var pixel = camera.WorldWidth / camera.PixelWidth;
        var shift = MathF.Min(1, pixel * (hand * size).Length() / (size.X * size.Y * across));
        var (clear, first) = (_color with { A = 0 }, _vertexHelper.VertexCount);
        Add(Vector2.Zero, _color);
        Add(hand, _color);
        Add(free * shift + hand * MathF.Min(1, (1 - shift) / along), clear);
        Add(free * shift, clear);
        _vertexHelper.AddTriangle(first, first + 1, first + 2);
        _vertexHelper.AddTriangle(first + 2, first + 3, first);

        void Add(Vector2 share, Color32 color)
        {
            var (x, y) = (corner > 1 ? 1 - share.X : share.X, corner is 1 or 2 ? 1 - share.Y : share.Y);
            var at = piece.Part(x, x, y, y);
            _vertexHelper.AddVert(new(at.Place.X, at.Place.Y, 0), color, new(at.Uv.X, at.Uv.Y));
        }
    }

    /// <summary>
    /// Moves the corners of a piece onto the slanting edge of its filling, which turns like the hand of a clock and ends on one of the two far sides.
    /// </summary>
    private static void CutCorner(Span<Vector3> points, float cos, float sin, bool inverted, int corner)
    {
        var far = MathF.Max(cos, sin);
        (cos, sin) = (cos / far, sin / far);
        ref var middle = ref points[corner];
        ref var opposite = ref points[(corner + 2) % 4];
        var x = middle.X + (opposite.X - middle.X) * cos.Clamp01();
        var y = middle.Y + (opposite.Y - middle.Y) * sin.Clamp01();

        // The corner beside the centre at the same height, and the one above or below it.
        var isOdd = corner % 2 == 1;
        ref var besides = ref points[(corner + (isOdd ? 1 : 3)) % 4];
        ref var above = ref points[(corner + (isOdd ? 3 : 1)) % 4];
        if (inverted)
        {
            besides.X = opposite.X = x;
            besides.Y = y;
        }
        else
        {
            above.Y = opposite.Y = y;
            above.X = x;
        }
    }

    private static void SetCorners(Span<Vector3> corners, Vector4 edges)
    {
        (corners[0], corners[1]) = (new(edges.X, edges.Y, 0), new(edges.X, edges.W, 0));
        (corners[2], corners[3]) = (new(edges.Z, edges.W, 0), new(edges.Z, edges.Y, 0));
    }
}
