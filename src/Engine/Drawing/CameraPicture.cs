using System.Numerics;

namespace Engine;

/// <summary>
/// The last picture of one camera: its renderers in their order, and the list that the GPU draws again as long as nothing has changed.
/// </summary>
internal sealed class CameraPicture
{
    /// <summary>
    /// The number of steps for each unit in which heights are compared. Without steps, rounding would decide between equal heights.
    /// </summary>
    public const int HeightSteps = 20000;

    private struct Entry
    {
        public ulong Key;
        public Renderer Renderer;
        public Transform Transform;
        public int Place, Layer;
        public bool Seen;
    }

    /// <summary>
    /// The values by which the entries of renderers are sorted. They are sorted apart from the entries and have no references, because moving those
    /// is slow.
    /// </summary>
    private readonly record struct Rank(ulong Key, int Place, int Index) : IComparable<Rank>
    {
        public int CompareTo(Rank other) => Key != other.Key ? Key.CompareTo(other.Key) : Place.CompareTo(other.Place);
    }

    private Entry[] _entries = [], _sorted = [];
    private Rank[] _ranks = [];
    private int _count, _renderersVersion = -1, _layersVersion, _mask;
    private Matrix4x4 _view;

    public readonly DrawList List = new();
    /// <summary>The last frame in which the camera has drawn. A camera that was left out of a frame has nothing in view any more.</summary>
    public long LastDrawn;
    public bool IsDrawing;

    /// <summary>The renderers in view, in the order in which they are drawn.</summary>
    public IEnumerable<Renderer> Seen => _entries.Take(_count).Where(static e => e.Seen).Select(static e => e.Renderer);

    /// <summary>Finds out what the camera sees and fills the list with it, if anything has changed. Without a GPU the list stays empty.</summary>
    public void Update(Painter painter, Camera camera, in Matrix4x4 view)
    {
        var isStanding = _renderersVersion == painter.RenderersVersion && _mask == camera.CullingMask;
        if (isStanding && _layersVersion == LayersVersion(_mask) && _view == view)
            return;
        if (!isStanding)
            Collect(painter, camera.CullingMask);
        (_renderersVersion, _mask, _view) = (painter.RenderersVersion, camera.CullingMask, view);

        // The order of the last frame mostly still holds, so the list is filled in that order first, and once more if it turns out wrong.
        var depth = Vector3.Transform(Vector3.UnitZ, camera.Transform.Rotation) * HeightSteps;
        if (!TryFill(painter, new(view), depth))
        {
            Sort(painter, depth);
            TryFill(painter, new(view), depth);
        }
        // The version is taken afterwards, because renderers build their meshes while the list is filled.
        _layersVersion = LayersVersion(_mask);
    }

    /// <summary>Removes everything from this camera's view.</summary>
    public void Forget(Painter painter)
    {
        foreach (ref var entry in _entries.AsSpan(0, _count))
            if (entry.Seen)
                painter.ChangeViewers(entry.Renderer, -1);
        _entries.AsSpan(0, _count).Clear();
        _count = 0;
        _renderersVersion = -1;
    }

    private static int LayersVersion(int mask)
    {
        var (versions, sum) = (Game.Current.World.LayerVersions, 0);
        for (var layer = 0; layer < versions.Length; layer++)
            if ((mask & 1 << layer) != 0)
                sum += versions[layer];
        return sum;
    }

    private void Collect(Painter painter, int mask)
    {
        Forget(painter);
        var renderers = painter.Renderers;
        if (_entries.Length < renderers.Count)
            _entries = new Entry[Math.Max(renderers.Count, _entries.Length * 2)];
        for (var i = 0; i < renderers.Count; i++)
            if (renderers[i].Object is var o && (mask & 1 << o.Layer) != 0)
                _entries[_count++] = new() { Renderer = renderers[i], Transform = o.Transform, Layer = o.Layer, Place = i };
    }

    private static ulong KeyOf(in Entry entry, Material material, in Vector3 depth)
    {
        ref readonly var world = ref entry.Transform.World;
        var height = (int)MathF.Round(world.M41 * depth.X + world.M42 * depth.Y + world.M43 * depth.Z);
        return entry.Renderer.OrderKey(material) | (uint.MaxValue - ((uint)height ^ 0x8000_0000));
    }

    private void Sort(Painter painter, in Vector3 depth)
    {
        if (_ranks.Length < _entries.Length)
            (_ranks, _sorted) = (new Rank[_entries.Length], new Entry[_entries.Length]);
        for (var i = 0; i < _count; i++)
        {
            ref var entry = ref _entries[i];
            _ranks[i] = new(KeyOf(entry, entry.Renderer.DrawnMaterial(painter), depth), entry.Place, i);
        }
        _ranks.AsSpan(0, _count).Sort();
        for (var i = 0; i < _count; i++)
            _sorted[i] = _entries[_ranks[i].Index];
        (_entries, _sorted) = (_sorted, _entries);
        _sorted.AsSpan(0, _count).Clear();
    }

    /// <summary>
    /// Fills the draw list with the renderers in their present order. Returns false as soon as one stands in the wrong place, so that they have to be
    /// sorted first. Without a GPU the order does not matter.
    /// </summary>
    private bool TryFill(Painter painter, in CameraView view, in Vector3 depth)
    {
        var isDrawn = painter.Gpu is not null;
        var (last, lastPlace) = (0UL, -1);
        List.Clear();
        foreach (ref var entry in _entries.AsSpan(0, _count))
        {
            var renderer = entry.Renderer;
            var material = renderer.DrawnMaterial(painter);
            if (isDrawn)
            {
                entry.Key = KeyOf(entry, material, depth);
                if (entry.Key < last || (entry.Key == last && entry.Place < lastPlace))
                    return false;
                (last, lastPlace) = (entry.Key, entry.Place);
            }

            var mesh = renderer.Shape;
            var seen = false;
            if (mesh is { IsDrawable: true })
            {
                ref readonly var world = ref renderer.IsInWorldSpace ? ref painter.Identity : ref entry.Transform.World;
                seen = view.Sees(mesh.Box, world);
                if (seen && isDrawn)
                {
                    var opacity = Renderer.ShareOf(entry.Transform.WorldOpacity, renderer.Copies);
                    List.Add(mesh, world, (DrawStep)(entry.Key >> Renderer.StepShift), material, renderer.Properties, renderer.Picture, renderer.Masking, opacity);
                }
            }
            // The mesh and the material report their next change to this layer.
            mesh?.Marks.Add(entry.Layer);
            material.Properties.Marks.Add(entry.Layer);
            if (seen != entry.Seen)
            {
                entry.Seen = seen;
                painter.ChangeViewers(renderer, seen ? 1 : -1);
            }
        }
        return true;
    }
}
