using System.Numerics;
using System.Runtime.InteropServices;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Writes a text into a box around its object. A text that is too large shrinks as a whole; it never grows. Markup
/// sets colours, sizes, looks and pictures for single characters; shadow and outline are meshes of their own.
/// </summary>
[Needs(typeof(MeshRenderer))]
public sealed partial class Text : Component, ISized
{
    private const float Smallest = 1e-4f;

    private static readonly int MainTexture = Shader.PropertyId("_MainTex");

    [Stored] private string _text = "Text";
    [Stored] private Font? _font;
    [Stored] private FontStyle _fontStyle;
    [Stored] private TextAnchor _textAnchor = TextAnchor.MiddleCenter;
    [Stored] private Material? _material;
    [Stored] private Color32 _color = Color32.White;
    [Stored] private int _quality = 64;
    [Stored] private float _lineSpacing = 1;
    [Stored] private float _characterSpacing;
    [Stored] private float _scale = 1;
    [Stored] private bool _isGradientColor;
    [Stored] private bool _richText;
    [Stored] private bool _allowEmoji;
    [Stored] private bool _lineBreaking;
    /// <summary>Whether lines that wrap become about equally long, in place of each as full as it can be.</summary>
    [Stored] private bool _evenLines;
    [Stored] private GradientData? _gradientData;
    [Stored] private Vector2 _boundary = new(2, 2);
    [Stored] private ShadowData? _shadowData;
    [Stored] private OutlineData? _outlineData;
    [Stored] private MeshObject? _shadowObject;
    [Stored] private List<MeshObject> _outlineObjects = [];
    [Stored] private int _sortingOrder;
    [Stored] private string? _sortingLayerName;
    [Stored] private EmojisData? _emojiData;
    [Stored] private List<Quad> _quads = [];
    [Stored] private bool _isVisible = true;

    /// <summary>Whether every character has a shadow. A change shows after <see cref="RebuildEffects"/>.</summary>
    public bool Shadow;
    /// <summary>Whether every character has an outline. A change shows after <see cref="RebuildEffects"/>.</summary>
    public bool Outline;

    private MeshRenderer? _renderer;
    private MeshFilter? _meshFilter;
    private GradientMotion? _motion;
    private bool _missedAtlas;
    /// <summary>
    /// The characters that <see cref="Write"/> has set, which are shown in place of the stored text. Null or empty when there are none.
    /// </summary>
    private List<char>? _written;

    /// <summary>Raised with the text at the end of every full rebuild.</summary>
    public event Action<string>? ValueChanged;

    public string Value
    {
        get => _written is { Count: > 0 } ? new(Characters) : _text;
        set
        {
            if (value is not null && Characters.SequenceEqual(value))
                return;
            _written?.Clear();
            _text = value ?? "";
            Rebuild();
        }
    }

    private ReadOnlySpan<char> Characters => _written is { Count: > 0 } ? CollectionsMarshal.AsSpan(_written) : _text;

    public Color Color
    {
        get => _color;
        set
        {
            if (Vector4.DistanceSquared(value, (Color)_color) < 1e-10f)
                return;
            _color = value;
            SetMesh(false, true);
            RebuildEffects();
        }
    }

    /// <summary>The letter size in units.</summary>
    public float Scale { get => _scale; set => Lay(ref _scale, value, Smallest); }
    public float LineSpacing { get => _lineSpacing; set => Lay(ref _lineSpacing, value, 0); }
    /// <summary>The additional space between characters, in pixels of <see cref="Quality"/>.</summary>
    public float CharacterSpacing { get => _characterSpacing; set => Lay(ref _characterSpacing, value, float.MinValue); }

    /// <summary>The size in units of the box that the text is written into. The box is centred on the object.</summary>
    public Vector2 Boundary
    {
        get => _boundary;
        set
        {
            if (Vector2.DistanceSquared(value, _boundary) < 1e-10f)
                return;
            _boundary = Vector2.Clamp(value, new(Smallest), new(float.MaxValue));
            RebuildMeshOnly();
        }
    }

    Vector2 ISized.Size { get => Boundary; set => Boundary = value; }

    /// <summary>The pixel size in which the font draws the characters.</summary>
    public int Quality { get => _quality; set => Change(ref _quality, value); }
    public FontStyle FontStyle { get => _fontStyle; set => Change(ref _fontStyle, value); }
    public bool RichText { get => _richText; set => Change(ref _richText, value); }
    public bool AllowEmoji { get => _allowEmoji; set => Change(ref _allowEmoji, value); }
    public bool LineBreaking { get => _lineBreaking; set => Change(ref _lineBreaking, value); }

    public EmojisData? EmojisData
    {
        get => _emojiData;
        set
        {
            _emojiData = value;
            Rebuild();
        }
    }

    /// <summary>Where the lines stand in their box. A change moves them together; they line up with each other at the next layout.</summary>
    public TextAnchor TextAnchor
    {
        get => _textAnchor;
        set
        {
            if (_textAnchor == value)
                return;
            _textAnchor = value;
            SetMesh(true, false);
            RebuildEffects();
        }
    }

    /// <summary>Whether <see cref="GradientData"/> colours what has no colour from the markup. A change shows with the next rebuild.</summary>
    public bool IsGradient { get => _isGradientColor; set => _isGradientColor = value; }

    public GradientData? GradientData
    {
        get => _gradientData;
        set
        {
            _gradientData = value;
            SetMesh(false, true);
        }
    }

    /// <summary>The font, which must be one of <see cref="AvailableFonts"/>. Setting it also takes over the first of its materials.</summary>
    public Font? Font
    {
        get => _font;
        set
        {
            if (value == _font || value == null || !AvailableFonts.Contains(value))
                return;
            _font = value;
            if (GetMaterialList(value) is not [var material, ..])
                return;
            _material = material;
            ApplyMaterial(Renderer);
            Rebuild();
        }
    }

    public static List<Font> AvailableFonts => [.. TextData.Instance.Fonts.Where(f => f != null)];

    /// <summary>The material, which must be one of those that belong to the font.</summary>
    public Material? Material
    {
        get => _material;
        set
        {
            if (value == null || !GetMaterialList(_font).Contains(value))
                return;
            _material = value;
            ApplyMaterial(Renderer);
        }
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            _sortingOrder = value;
            ApplySorting();
        }
    }

    public string? SortingLayerName
    {
        get => _sortingLayerName;
        set
        {
            _sortingLayerName = value;
            ApplySorting();
        }
    }

    public bool Visible
    {
        get => _isVisible;
        set
        {
            if (_isVisible == value)
                return;
            _isVisible = value;
            ForEachRenderer(static (text, renderer) => renderer.Enabled = text._isVisible);
            UpdateMotion();
        }
    }

    /// <summary>The settings of the shadow. After a change of its fields, call <see cref="RebuildEffects"/>.</summary>
    public ShadowData ShadowData => _shadowData ??= new();
    /// <summary>The settings of the outline. After a change of its fields, call <see cref="RebuildEffects"/>.</summary>
    public OutlineData OutlineData => _outlineData ??= new();

    public MeshRenderer Renderer => _renderer ??= Get<MeshRenderer>()!;
    public MeshFilter MeshFilter => _meshFilter ??= Get<MeshFilter>()!;

    /// <summary>The pictures among the letters, in their order.</summary>
    public IReadOnlyList<Quad> Quads => _quads;

    public int CountEmojis { get; set; }
    /// <summary>Whether the text is one emoji and nothing else.</summary>
    public bool OnlyOneEmoji { get; set; }

    public static List<Material> GetMaterialList(Font? font) => font == null
        ? []
        : [.. TextData.Instance.Materials.Where(m => m.Font == font && m.Material != null).Select(m => m.Material!)];

    /// <summary>Sets <see cref="Value"/> without creating a string, for texts that change all the time. Copies do not get it.</summary>
    public void Write(ReadOnlySpan<char> value)
    {
        if (Characters.SequenceEqual(value))
            return;
        _text = "";
        (_written ??= []).Clear();
        _written.AddRange(value);
        Rebuild();
    }

    /// <summary>Builds the text. If no font was chosen, it takes the first one of the game.</summary>
    public void Init()
    {
        if (_font == null)
            _font = AvailableFonts.FirstOrDefault();
        if (_font == null)
        {
            Log.Error("Font not found! Create new font.", this);
            return;
        }
        if (_material == null)
            _material = GetMaterialList(_font).FirstOrDefault();
        ApplyMaterial(Renderer);
        Rebuild();
    }

    /// <summary>Takes over the text and all settings of another one, order of drawing included.</summary>
    internal void LookLike(Text other)
    {
        _written?.Clear();
        (_text, _font, _fontStyle, _textAnchor, _material, _color) = (other.Value, other._font, other._fontStyle, other._textAnchor, other._material, other._color);
        (_quality, _lineSpacing, _characterSpacing, _scale, _boundary) = (other._quality, other._lineSpacing, other._characterSpacing, other._scale, other._boundary);
        (_richText, _allowEmoji, _emojiData) = (other._richText, other._allowEmoji, other._emojiData);
        (_lineBreaking, _evenLines) = (other._lineBreaking, other._evenLines);
        (_isGradientColor, _gradientData) = (other._isGradientColor, other._gradientData);
        (Shadow, Outline, _shadowData, _outlineData) = (other.Shadow, other.Outline, other._shadowData, other._outlineData);
        (_sortingOrder, _sortingLayerName) = (other._sortingOrder, other._sortingLayerName);
        Rebuild();
    }

    /// <summary>Reads the markup, lays the text out and draws it. Templates are left alone, because their copies build themselves.</summary>
    public void Rebuild()
    {
        if (_font == null || Object.IsTemplate)
            return;
        ProcessText(true);
        LayOut();
        SetMesh(true, true);
        RebuildEffects();
        ApplySorting();
        UpdateMotion();
        ValueChanged?.Raise(Value);
    }

    /// <summary>Lays out anew without reading the markup again.</summary>
    public void RebuildMeshOnly()
    {
        if (_font == null || Object.IsTemplate)
            return;
        ProcessText(false);
        LayOut();
        SetMesh(true, false);
        RebuildEffects();
    }

    public void RebuildMesh()
    {
        SetMesh(true, true);
        RebuildEffects();
    }

    // Built here and not before the first frame, because lists measure new rows in the call that makes them.
    protected override void OnWake()
    {
        Font.Rebuilt += OnAtlasRebuilt;
        Init();
    }

    protected override void OnEnable()
    {
        if (_missedAtlas)
            OnAtlasRebuilt();
    }

    protected override void OnDestroy()
    {
        Quad.Materials.Clear();
        Font.Rebuilt -= OnAtlasRebuilt;
    }

    // The characters stand elsewhere in the atlas now. A text that is switched off is updated when it is switched on.
    private void OnAtlasRebuilt()
    {
        _missedAtlas = !Object.Active;
        if (_missedAtlas || _font == null)
            return;
        UpdateGlyphs();
        SetMesh(true, true);
        RebuildEffects();
    }

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Rebuild();
    }

    private void Lay(ref float field, float value, float least)
    {
        if (IsAbout(field, value))
            return;
        field = Math.Clamp(value, least, float.MaxValue);
        RebuildMeshOnly();
    }

    private static bool IsAbout(float a, float b) =>
        MathF.Abs(b - a) < Math.Max(1e-6f * Math.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    private void ApplyMaterial(MeshRenderer renderer)
    {
        if (_material != null)
            _material.Properties.SetTexture(MainTexture, Font.Atlas);
        renderer.SharedMaterial = _material;
    }

    private void ApplySorting() => ForEachRenderer(static (text, renderer) => text.ApplySorting(renderer));

    private void ApplySorting(MeshRenderer renderer)
    {
        renderer.SortingOrder = _sortingOrder;
        if (!string.IsNullOrEmpty(_sortingLayerName))
            renderer.SortingLayerName = _sortingLayerName;
    }

    private void ForEachRenderer(Action<Text, MeshRenderer> change)
    {
        change(this, Renderer);
        foreach (var quad in _quads)
            change(this, quad.MeshRenderer);
        if (_shadowObject is { } shadow)
            change(this, shadow.MeshRenderer);
        foreach (var outline in _outlineObjects)
            change(this, outline.MeshRenderer);
    }

    private void UpdateMotion()
    {
        if (_animateText && _motion == null && (_motion = Get<GradientMotion>()) == null)
            _motion = Object.Add<GradientMotion>();
        if (_motion != null)
            _motion.Enabled = _animateText && _isVisible;
    }
}
