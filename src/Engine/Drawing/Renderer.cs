namespace Engine;

public enum SpriteMasking { None, InsideMask, OutsideMask }

/// <summary>
/// The base class of everything that cameras draw. Its bounds in the world are right even before it was ever drawn and while it is inactive.
/// </summary>
public abstract class Renderer : Component
{
    [Stored] private Material? _material;
    [Stored] private int _sortingOrder;
    [Stored] private string _sortingLayerName = "";
    [Stored] private SpriteMasking _masking;
    [Stored] private int _copies = 1;

    private Material? _own;
    private MaterialProperties? _overrides;
    private Mesh? _shape;
    private bool _stale = true;
    private int _sortingLayer = -1;

    /// <summary>The bit at which the step of drawing stands in <see cref="OrderKey"/>.</summary>
    internal const int StepShift = 62;

    /// <summary>The number of cameras that have the renderer in view.</summary>
    internal int Viewers;

    public abstract Bounds Bounds { get; }

    /// <summary>The mesh that cameras draw for this renderer. It is asked for only after a visible change.</summary>
    protected internal abstract Mesh? Geometry { get; }
    /// <summary>Whether the geometry stands in the world already, such as that of particles which were left behind.</summary>
    protected internal virtual bool IsInWorldSpace => false;
    /// <summary>The texture where neither the mesh's parts nor <see cref="SetProperties"/> name one. Null takes the material's.</summary>
    protected internal virtual Texture? Picture => null;

    /// <summary>The material itself, which is shared with all who use it.</summary>
    public Material? SharedMaterial
    {
        get => _material == null ? null : _material;
        set
        {
            if (ReferenceEquals(_material, value))
                return;
            _material = value;
            MarkChanged();
        }
    }

    /// <summary>A copy of the material for this renderer alone, made when first asked for.</summary>
    public Material? Material
    {
        get
        {
            if (_own == null || !ReferenceEquals(_own, _material))
                SharedMaterial = _own = new(_material == null ? Material.Default : _material);
            return _own;
        }
        set => (SharedMaterial, _own) = (value, null);
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            if (_sortingOrder == value)
                return;
            _sortingOrder = value;
            MarkChanged();
        }
    }

    /// <summary>The name of one of the <see cref="SortingLayers"/>. An empty name means the default one.</summary>
    public string SortingLayerName
    {
        get => _sortingLayerName;
        set
        {
            if (_sortingLayerName == value)
                return;
            _sortingLayerName = value;
            _sortingLayer = -1;
            MarkChanged();
        }
    }

    /// <summary>Whether the sprite masks in a camera's view cut the renderer out, or leave only what they cover.</summary>
    public SpriteMasking Masking
    {
        get => _masking;
        set
        {
            if (_masking == value)
                return;
            _masking = value;
            MarkChanged();
        }
    }

    /// <summary>
    /// How many renderers lie over each other to be seen as one, like the copies of a letter that make its outline. They fade together as one would.
    /// </summary>
    public int Copies { get => _copies; set => _copies = value; }

    /// <summary>Whether a camera had the renderer in view in the last frame.</summary>
    public bool IsVisible { get; private set; }

    /// <summary>Sets shader properties for this renderer only. They are copied, so later changes show only after another call.</summary>
    public void SetProperties(MaterialProperties? properties)
    {
        if (properties is null)
            _overrides = null;
        else
            (_overrides ??= new()).CopyFrom(properties);
        MarkChanged();
    }

    public MaterialProperties? Properties => _overrides;

    /// <summary>The alpha with which each of several copies must be drawn, so that all of them over each other have the given one.</summary>
    public static float ShareOf(float alpha, int copies) => copies == 1 ? alpha : 1 - MathF.Pow(1 - alpha, 1f / copies);

    internal virtual DrawStep StepOf(Material material) => material.Queue switch
    {
        RenderQueue.Background => DrawStep.Background,
        RenderQueue.Mask => DrawStep.DepthMasks,
        _ => DrawStep.Content,
    };

    internal Material DrawnMaterial(Painter painter) => _material == null ? painter.DefaultMaterial : _material;

    /// <summary>
    /// The renderer's place in the order of drawing: the step, the sorting layer and the sorting order, above 32 bits that are left for the height.
    /// </summary>
    internal ulong OrderKey(Material material)
    {
        const int Middle = 1 << 21;
        if (_sortingLayer < 0)
            _sortingLayer = SortingLayers.IndexOf(_sortingLayerName);
        var order = Math.Clamp(_sortingOrder, -Middle, Middle - 1) + Middle;
        return (ulong)StepOf(material) << StepShift | (ulong)_sortingLayer << 54 | (ulong)order << 32;
    }

    internal Mesh? Shape
    {
        get
        {
            if (_stale)
            {
                _stale = false;
                _shape = Geometry;
            }
            return _shape == null ? null : _shape;
        }
    }

    /// <summary>
    /// Tells the cameras that the renderer looks different. It must be called after each visible change that no property of this class made.
    /// </summary>
    protected internal void MarkChanged()
    {
        _stale = true;
        if (IsActiveAndEnabled)
            RaiseLayer(Object.Layer);
    }

    /// <summary>Tells the components of the object when the renderer has come into view or left it.</summary>
    internal void UpdateVisible()
    {
        var visible = Viewers > 0;
        if (visible == IsVisible)
            return;
        IsVisible = visible;
        for (var i = 0; i < Object.Components.Count; i++)
            Object.Components[i].RaiseVisible(visible);
    }

    /// <summary>Called when the list of sorting layers has changed.</summary>
    internal void ForgetSortingLayer() => _sortingLayer = -1;

    internal override void OnMoved() => RaiseLayer(Object.Layer);

    internal override void OnLayerChanged(int before)
    {
        RaiseLayer(before);
        RaiseLayer(Object.Layer);
        Game.Current.World.RenderersVersion++;
    }

    internal override void OnSwitched(bool on)
    {
        if (on)
            Object.Watch(this);
        else
            Object.Unwatch(this);
        RaiseLayer(Object.Layer);
        Game.Current.World.RenderersVersion++;
    }

    private static void RaiseLayer(int layer) => Game.Current.World.LayerVersions[layer]++;
}
