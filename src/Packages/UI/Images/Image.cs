using System.Numerics;
using Engine;

namespace Velmoran.UI;

/// <summary>
/// Shows a sprite, or a plain rectangle in its colour, centred on the object. Every change is on screen in the next
/// frame. A mirrored image is the picture of the plain one in a mirror, with its borders and its filling.
/// </summary>
[Needs(typeof(MeshRenderer))]
public sealed partial class Image : Component, ISized
{
    public enum Type { Simple = 0, Sliced = 1, SlicedFilled = 2, Tiled = 3, Filled = 4 }
    public enum FillMethod { Horizontal = 0, Vertical = 1, Radial90 = 2, Radial180 = 3, Radial360 = 4 }
    public enum FillDirection { Right = 0, Left = 1, Up = 2, Down = 3 }

    // The meanings of _fillOrigin, one enum for each fill method.
    public enum OriginHorizontal { Left = 0, Right = 1 }
    public enum OriginVertical { Bottom = 0, Top = 1 }
    public enum Origin90 { BottomLeft = 0, TopLeft = 1, TopRight = 2, BottomRight = 3 }
    public enum Origin180 { Bottom = 0, Left = 1, Top = 2, Right = 3 }
    public enum Origin360 { Bottom = 0, Right = 1, Top = 2, Left = 3 }

    public readonly record struct Corners(Vector3 BottomLeft, Vector3 UpperRight, Vector3 UpperLeft, Vector3 BottomRight);

    private const string DefaultMaterialPath = "Materials/ImageDefault";

    private static readonly int MainTexProperty = Shader.PropertyId("_MainTex");
    private static Material? _defaultMaterial;

    [Stored] private MeshFilter? _meshFilter;
    [Stored] private MeshRenderer? _meshRenderer;
    [Stored] private Sprite? _sprite;
    [Stored] private Color32 _color = Color32.White;
    [Stored] private bool _flipX, _flipY;
    [Stored] private Material? _material;
    [Stored] private Vector2 _size;
    [Stored] private Type _type;
    /// <summary>Whether a simple image leaves out the transparent margins that were cut from the sprite.</summary>
    [Stored] private bool _useSpriteMesh;
    /// <summary>Whether simple and filled images keep the sprite's shape inside their size.</summary>
    [Stored] private bool _preserveAspect;
    [Stored] private FillMethod _fillMethod;
    [Stored] private bool _fillCenter = true;
    [Stored] private bool _fillClockwise = true;
    [Stored] private int _fillOrigin;
    [Stored] private float _fillAmount = 1;
    [Stored] private float _pixelsPerUnitMultiplier = 1;
    [Stored] private ResizeType _resizeType;
    [Stored] private bool _keepAspect;
    /// <summary>The size in units that is added to that of the screen when the image is fitted to it.</summary>
    [Stored] private Vector2 _offset;
    [Stored] private FlatCamera? _camera;
    [Stored] private bool _useCustomBorder;
    /// <summary>The left, bottom, right and top border in pixels of the sprite.</summary>
    [Stored] private Vector4 _customBorder;
    [Stored] private FillDirection _fillDirection;

    private readonly VertexHelper _vertexHelper = new();
    private Mesh? _mesh;

    /// <summary>Raised with the new size after the image was fitted to the screen.</summary>
    public event Action<Vector2>? FillToScreen;

    public Sprite? Sprite { get => _sprite == null ? null : _sprite; set => Change(ref _sprite, value); }

    /// <summary>The tint of the picture. Changing it does not build the image anew, unless the image is a filled one.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            if (!Property.Set(ref _color, value))
                return;
            // Filled images have a soft edge, whose vertices differ in their alpha.
            if (_type == Type.Filled)
                Rebuild();
            else
                _mesh?.Paint(value);
        }
    }

    public float FillAmount { get => _fillAmount; set => Change(ref _fillAmount, value.Clamp01()); }
    public bool FillCenter { get => _fillCenter; set => Change(ref _fillCenter, value); }
    public bool FlipX { get => _flipX; set => Change(ref _flipX, value); }
    public bool FlipY { get => _flipY; set => Change(ref _flipY, value); }

    /// <summary>The size in units. Setting it always builds the image anew.</summary>
    public Vector2 Size
    {
        get => _size;
        set
        {
            _size = value;
            Rebuild();
        }
    }

    public Material? Material
    {
        get => _material != null ? _material : _material = DefaultMaterial;
        set
        {
            _material = value;
            MeshRenderer.SharedMaterial = value;
        }
    }

    public int SortingOrder { get => MeshRenderer.SortingOrder; set => MeshRenderer.SortingOrder = value; }

    public string SortingLayerName
    {
        get => MeshRenderer.SortingLayerName;
        set
        {
            if (!string.IsNullOrEmpty(value))
                MeshRenderer.SortingLayerName = value;
        }
    }

    public MeshRenderer MeshRenderer => _meshRenderer != null ? _meshRenderer : _meshRenderer = Get<MeshRenderer>()!;
    private MeshFilter MeshFilter => _meshFilter != null ? _meshFilter : _meshFilter = Get<MeshFilter>()!;

    public bool IsSpriteMissing => _sprite == null;
    /// <summary>The size in units at which the sprite was drawn.</summary>
    public Vector2 NativeSize => Sprite is { } sprite ? sprite.Size / sprite.PixelsPerUnit : _size;
    /// <summary>How many pixels of the sprite make a unit in the borders and tiles of this image.</summary>
    public float Ppu => (Sprite?.PixelsPerUnit ?? 1) * _pixelsPerUnitMultiplier;
    public bool HasBorder => Sprite is { } sprite && sprite.Border != Vector4.Zero;
    public bool UseCustomBorder => _useCustomBorder;
    public Vector4 CustomBorder => _customBorder;

    /// <summary>The area inside the custom border as left, bottom, right and top, in shares of the sprite.</summary>
    public Vector4 CustomInnerUV
    {
        get
        {
            if (Sprite is not { } sprite)
                return new(0, 0, 1, 1);
            var size = sprite.Size - new Vector2(sprite.Padding.X + sprite.Padding.Z, sprite.Padding.Y + sprite.Padding.W);
            return new(_customBorder.X / size.X, _customBorder.Y / size.Y, 1 - _customBorder.Z / size.X, 1 - _customBorder.W / size.Y);
        }
    }

    public Texture Texture => Sprite?.Texture ?? Texture.White;
    /// <summary>The material properties that hold for this image only.</summary>
    public MaterialProperties Block => field ??= new();
    public FlatCamera? FlatCamera => _camera != null ? _camera : _camera = CameraManager.GetFlatCamera(Object, false);
    public Bounds BoundsNormalized => new(Vector3.Zero, new(_size, 0));

    /// <summary>The corners seen from the place of the object, turned and scaled as it is in its parent.</summary>
    public Corners CornersOuter
    {
        get
        {
            var (place, scale) = (Transform.LocalPosition, Transform.LocalScale);
            return Turned(scale, place.Z, Transform.LocalRotation, new(0, 0, place.Z));
        }
    }

    /// <summary>The corners of the upright rectangle around the image in the world.</summary>
    public Corners NormalizedCorners
    {
        get
        {
            var place = Transform.Position;
            var corners = Turned(Transform.WorldScale, place.Z, Transform.Rotation, place);
            var min = Vector3.Min(Vector3.Min(corners.BottomLeft, corners.UpperLeft), Vector3.Min(corners.BottomRight, corners.UpperRight));
            var max = Vector3.Max(Vector3.Max(corners.BottomLeft, corners.UpperLeft), Vector3.Max(corners.BottomRight, corners.UpperRight));
            return new(min with { Z = corners.BottomLeft.Z }, max with { Z = corners.UpperRight.Z },
                new(min.X, max.Y, corners.UpperLeft.Z), new(max.X, min.Y, corners.BottomRight.Z));
        }
    }

    private static Material? DefaultMaterial =>
        _defaultMaterial != null ? _defaultMaterial : _defaultMaterial = Resources.Load<Material>(DefaultMaterialPath);

    public void SetNativeSize()
    {
        if (_sprite != null)
            Size = NativeSize;
    }

    /// <summary>Takes over the picture and all settings of another image, size and order of drawing included.</summary>
    internal void LookLike(Image other)
    {
        (_sprite, _color, _flipX, _flipY, _size) = (other._sprite, other._color, other._flipX, other._flipY, other._size);
        (_type, _useSpriteMesh, _preserveAspect, _fillCenter) = (other._type, other._useSpriteMesh, other._preserveAspect, other._fillCenter);
        (_fillMethod, _fillClockwise, _fillOrigin, _fillAmount, _fillDirection) = (other._fillMethod, other._fillClockwise, other._fillOrigin, other._fillAmount, other._fillDirection);
        (_pixelsPerUnitMultiplier, _useCustomBorder, _customBorder) = (other._pixelsPerUnitMultiplier, other._useCustomBorder, other._customBorder);
        (Material, SortingOrder, SortingLayerName) = (other.Material, other.SortingOrder, other.SortingLayerName);
        Rebuild();
    }

    /// <summary>Builds the image anew. Does nothing while the image is switched off, because it is built when it is switched on.</summary>
    public void Rebuild()
    {
        if (!IsActiveAndEnabled)
            return;
        _mesh ??= new() { Name = "Image mesh" };
        // The lists go back to the shared pool even if the image asks for too many vertices.
        using (_vertexHelper)
        {
            if (_size.X != 0 && _size.Y != 0)
                Build();
            _vertexHelper.SetPlaces(_size);
            _vertexHelper.FillMesh(_mesh, BoundsNormalized);
        }
        MeshFilter.Mesh = _mesh;
        Block.SetTexture(MainTexProperty, Texture);
        MeshRenderer.SetProperties(Block);
    }

    /// <summary>Sets the width of the image, its height or both to those of the camera's view.</summary>
    public void FillScreen()
    {
        if (_resizeType == ResizeType.None || FlatCamera is not { } camera)
            return;
        camera.UpdateCameraMatrix();
        var screen = camera.ScreenExtents.Size + _offset;
        var (fitsWidth, fitsHeight) = (_resizeType.HasFlag(ResizeType.Width), _resizeType.HasFlag(ResizeType.Height));
        Vector2 size = new(fitsWidth ? screen.X : _size.X, fitsHeight ? screen.Y : _size.Y);
        if (_keepAspect)
            size = new(fitsWidth && fitsHeight ? MathF.Max(size.X, size.Y) : fitsWidth ? size.X : size.Y);
        Size = size;
        FillToScreen.Raise(size);
    }

    protected override void OnWake()
    {
        if (_resizeType != ResizeType.None)
            Screen.Changed += FillScreen;
    }

    protected override void OnEnable()
    {
        Material = Material;
        // Not in OnWake: the cameras of the same scene are known only once they are enabled.
        FillScreen();
        Rebuild();
    }

    protected override void OnDestroy() => Screen.Changed -= FillScreen;

    protected override void OnDisable()
    {
        MeshFilter.Mesh = null;
        _mesh?.Destroy();
        _mesh = null;
    }

    private void Change<T>(ref T field, T value)
    {
        if (Property.Set(ref field, value))
            Rebuild();
    }

    private Corners Turned(Vector3 scale, float z, Quaternion rotation, Vector3 place)
    {
        var half = _size * new Vector2(scale.X, scale.Y) / 2;
        return new(At(-1, -1), At(1, 1), At(-1, 1), At(1, -1));

        Vector3 At(int x, int y) => place + Vector3.Transform(new(half.X * x, half.Y * y, z), rotation);
    }
}
