using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Writes what a figure shows into its mesh. All figures share its lists.</summary>
internal sealed class FigureWriter
{
    private readonly List<(Attachment Attachment, SkeletonSlotData Slot, Color32 Color)> _shown = [];
    private readonly List<MeshPart> _parts = [];
    private Vector3[] _measured = [];

    public void Write(Skeleton skeleton, Mesh mesh)
    {
        var (points, indices) = Collect(skeleton);
        var fill = mesh.Refill(points, indices);
        fill.Places.Clear();
        int point = 0, index = 0;
        foreach (var (attachment, slot, color) in _shown)
        {
            var (count, triangles) = (attachment.PointCount, attachment.Triangles);
            attachment.Place(skeleton, slot, fill.Vertices.Slice(point, count));
            attachment.Uvs.CopyTo(fill.Uvs[point..]);
            fill.Colors.Slice(point, count).Fill(color);
            AddPart(index, triangles.Length, attachment.Sprite.Texture, slot.Blend);
            foreach (var corner in triangles)
                fill.Triangles[index++] = point + corner;
            point += count;
        }
        mesh.SetParts(CollectionsMarshal.AsSpan(_parts));
        mesh.RecalculateBounds();
        _shown.Clear();
        _parts.Clear();
    }

    /// <summary>Measures a figure without asking for its pictures.</summary>
    public Bounds Measure(Skeleton skeleton)
    {
        Collect(skeleton);
        var (min, max) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var (attachment, slot, _) in _shown)
        {
            if (_measured.Length < attachment.PointCount)
                _measured = new Vector3[attachment.PointCount];
            var points = _measured.AsSpan(0, attachment.PointCount);
            attachment.Place(skeleton, slot, points);
            foreach (var point in points)
                (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
        }
        var isEmpty = _shown.Count == 0;
        _shown.Clear();
        return isEmpty ? default : Bounds.FromMinMax(min, max);
    }

    /// <summary>Lists what a figure shows, from back to front, without asking for its pictures.</summary>
    public List<(Attachment Attachment, Vector3[] Points, Color32 Color)> Pieces(Skeleton skeleton)
    {
        Collect(skeleton);
        var pieces = _shown.ConvertAll(shown =>
        {
            var points = new Vector3[shown.Attachment.PointCount];
            shown.Attachment.Place(skeleton, shown.Slot, points);
            return (shown.Attachment, points, shown.Color);
        });
        _shown.Clear();
        return pieces;
    }

    private (int Points, int Indices) Collect(Skeleton skeleton)
    {
        var (points, indices) = (0, 0);
        skeleton.UpdateLook();
        foreach (var i in skeleton.Pose.Order)
        {
            var slot = skeleton.SlotAt(i);
            if (slot.FindAttachment() is not { } attachment)
                continue;
            var color = skeleton.Color * slot.Color * attachment.Color * (Color)skeleton.Pose.Tints[i];
            // What cannot be seen still counts for the bounds, so that a figure can be measured before it fades in.
            _shown.Add((attachment, slot.Data, color));
            points += attachment.PointCount;
            indices += attachment.Triangles.Length;
        }
        return (points, indices);
    }

    /// <summary>Adds a part to the mesh. Neighbours with the same page and blending become one part.</summary>
    private void AddPart(int first, int count, Texture texture, Blend blend)
    {
        if (_parts is [.., var last] && ReferenceEquals(last.Texture, texture) && last.Blend == blend)
            _parts[^1] = last with { IndexCount = last.IndexCount + count };
        else
            _parts.Add(new(first, count, texture, blend));
    }
}
