namespace Engine;

/// <summary>A place for one picture on one figure. Its colour and its choice of picture last until the setup pose comes back.</summary>
public sealed class Slot
{
    private readonly Skeleton _skeleton;
    private Color _color;
    private string? _name;
    private Attachment? _attachment;

    internal Slot(Skeleton skeleton, SkeletonSlotData data) => (_skeleton, Data, _color) = (skeleton, data, data.Color);

    public SkeletonSlotData Data { get; }

    /// <summary>The colour that is multiplied into the picture, together with the tint of the clips.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            if (_color == value)
                return;
            _color = value;
            _skeleton.Touch();
        }
    }

    /// <summary>The name under which skins have the slot's picture. Null shows nothing.</summary>
    public string? Shown
    {
        get => _skeleton.Pose.Shown[Data.Index];
        set
        {
            _skeleton.Start.Shown[Data.Index] = _skeleton.Pose.Shown[Data.Index] = value;
            _skeleton.Touch();
        }
    }

    internal void SetToSetup() => _color = Data.Color;
    internal void Forget() => (_name, _attachment) = (null, null);

    internal Attachment? FindAttachment()
    {
        var name = Shown;
        if (ReferenceEquals(name, _name))
            return _attachment;
        _name = name;
        return _attachment = name is null ? null
            : _skeleton.Skin?.Get(Data.Index, name) ?? _skeleton.Data.DefaultSkin.Get(Data.Index, name);
    }
}
