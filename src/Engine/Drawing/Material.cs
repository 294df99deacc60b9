namespace Engine;

/// <summary>The order of drawing inside a camera, before sorting layers and heights.</summary>
public enum RenderQueue { Background, Mask, Content }

/// <summary>How a surface is drawn. One material serves many renderers; each may override properties for itself.</summary>
public sealed class Material : EngineObject
{
    private sealed class Common
    {
        public readonly Material Default = new((Shader?)null) { Name = "Default" };
    }

    private Shader? _shader;
    private RenderQueue _queue = RenderQueue.Content;
    private Blend _blend;

    public Material(Shader? shader) => _shader = shader;

    public Material(Material original)
    {
        (Name, _shader, _queue, _blend) = (original.Name, original._shader, original._queue, original._blend);
        Properties.CopyFrom(original.Properties);
    }

    /// <summary>For renderers without a material.</summary>
    internal static Material Default => Game.Current.Part<Common>().Default;

    /// <summary>Without one, the surface shows its plain texture.</summary>
    public Shader? Shader { get => _shader == null ? null : _shader; set => Set(ref _shader, value); }
    public RenderQueue Queue { get => _queue; set => Set(ref _queue, value); }
    public Blend Blend { get => _blend; set => Set(ref _blend, value); }
    public MaterialProperties Properties { get; } = new();

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Properties.Marks.RaiseChange();
    }
}
