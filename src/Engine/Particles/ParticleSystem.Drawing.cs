/*
 * Turns the living particles into one mesh of quads, and does so only when it is asked for.
 * MarkStepped declares the mesh stale after each step or clearing, and the next read of Geometry
 * with particles alive calls Build. That takes a frame, colour and size for each particle in list
 * order, writes its four corners, and gathers neighbours with the same texture into parts.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

// This part builds what cameras see of the particles.
public sealed partial class ParticleSystem
{
    private readonly Mesh _mesh = new();
    private readonly List<MeshPart> _parts = [];
    private bool _isBuilt;

    /// <summary>
    /// Goes through Geometry, so reading the bounds may build the mesh. In world space its corners
    /// are world positions already and must not be transformed again.
    /// </summary>
    public override Bounds Bounds => Geometry is not { } mesh ? new(Transform.Position, default) : WorldSpace ? mesh.Bounds : mesh.Bounds.Transform(Transform.World);

    protected internal override bool IsInWorldSpace => WorldSpace;

    protected internal override Mesh? Geometry
    {
        get
        {
            if (_count == 0)
                return null;
            if (!_isBuilt)
                Build();
            return _mesh;
        }
    }

    /// <summary>A frame of the sheet: the picture's place in its texture, and its corners when the longer side is 1.</summary>
    private readonly record struct Frame(Texture Texture, Vector4 Uv, Vector2 From, Vector2 To);

    private void MarkStepped()
    {
        _isBuilt = false;
        MarkChanged();
    }

    private void Build()
    {
        _isBuilt = true;
        _parts.Clear();
        var fill = _mesh.Refill(_count * 4, _count * 6);
        Texture? texture = null;
        var first = 0;
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var frame = FrameOf(particle);
            // A part is a run of neighbours, which keeps the drawing order: textures A, A, B, A
            // give three parts. For the first particle ClosePart(0) adds nothing, so no part gets
            // the null texture.
            if (!ReferenceEquals(frame.Texture, texture))
            {
                ClosePart(i);
                (texture, first) = (frame.Texture, i);
            }
            fill.SetQuad(i, frame.From, frame.To, frame.Uv, ColorOf(particle), new(0, 0, 1, 1));
            // Must follow SetQuad, because Place reads the corners of the unit picture there and
            // overwrites them with the final ones.
            Place(fill.Vertices.Slice(i * 4, 4), particle, SizeOf(particle));
        }
        ClosePart(_count);
        _mesh.SetParts(CollectionsMarshal.AsSpan(_parts));
        _mesh.RecalculateBounds();

        void ClosePart(int end)
        {
            if (end > first)
                _parts.Add(new(first * 6, (end - first) * 6, texture!, Blend));
        }
    }

    internal float SizeOf(in Particle particle) => particle.Size * particle.Read(SizeOverLifetime, ParticleChance.SizeOverLifetime);

    internal Color ColorOf(in Particle particle) =>
        particle.Color * ColorOverLifetime.Evaluate(particle.Progress, particle.Pick(ParticleChance.ColorOverLifetime));

    private static void Place(Span<Vector3> corners, in Particle particle, float size)
    {
        var (sin, cos) = MathF.SinCos(particle.Rotation * (MathF.PI / 180));
        // A picture that is seen from its edge keeps some width, because it would flicker otherwise.
        var turned = MathF.Cos(particle.Flip * (MathF.PI / 180));
        // The sign mirrors the picture when its back is seen: a flip of 90 gives 0.2 of the size,
        // one of 180 gives the full width, negated.
        var width = size * MathF.CopySign(Math.Max(MathF.Abs(turned), 0.2f), turned);
        foreach (ref var corner in corners)
        {
            var (x, y) = (corner.X * width, corner.Y * size);
            corner = particle.Position + new Vector3(x * cos - y * sin, x * sin + y * cos, 0);
        }
    }

    private Frame FrameOf(in Particle particle)
    {
        var isGrid = Sheet == ParticleSheet.Grid && Columns > 0 && Rows > 0;
        var count = isGrid ? Columns * Rows : Sprites.Count;
        // With 4 frames, 0.5 gives frame 2, and 1 gives 4, which is clamped to 3. The inner Max
        // keeps the upper limit at 0 without sprites, as Clamp throws when it lies below the lower
        // one.
        var number = Math.Clamp((int)(particle.Read(FrameOverLifetime, ParticleChance.Frame) * count), 0, Math.Max(0, count - 1));
        var sprite = Sprites.Count == 0 ? null : Sprites[isGrid ? 0 : number];
        if (isGrid)
            return CellOf(sprite, number);
        if (sprite == null)
            return new(OwnPicture, new(0, 0, 1, 1), new(-0.5f), new(0.5f));
        var longer = Math.Max(sprite.Size.X, sprite.Size.Y) / sprite.PixelsPerUnit;
        return new(sprite.Texture, sprite.OuterUv, sprite.Vertices[0] / longer, sprite.Vertices[2] / longer);
    }

    private Frame CellOf(Sprite? sprite, int number)
    {
        var texture = sprite == null ? OwnPicture : sprite.Texture;
        var uv = sprite == null ? new(0, 0, 1, 1) : sprite.OuterUv;
        var size = (sprite == null ? new(texture.Width, texture.Height) : sprite.Size) / new Vector2(Columns, Rows);
        var cell = new Vector2((uv.Z - uv.X) / Columns, (uv.W - uv.Y) / Rows);
        // Rows count down from the upper edge uv.W. On 4 columns and 2 rows over the whole
        // texture, number 5 is column 1 of the lower row and starts at (0.25, 0).
        var from = new Vector2(uv.X + number % Columns * cell.X, uv.W - (number / Columns + 1) * cell.Y);
        var half = size / Math.Max(size.X, size.Y) / 2;
        return new(texture, new(from, from.X + cell.X, from.Y + cell.Y), -half, half);
    }

    private Texture OwnPicture => SharedMaterial?.Properties.Picture ?? Texture.White;
}
