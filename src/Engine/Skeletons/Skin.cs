namespace Engine;

/// <summary>The attachments that the slots of a skeleton can show, by slot and name. Several skins can be merged into a look.</summary>
public sealed class Skin(string name)
{
    private readonly Dictionary<(int Slot, string Name), Attachment> _attachments = [];

    public string Name => name;
    public List<BoneData> Bones { get; } = [];
    /// <summary>The constraints that work only while this skin is worn.</summary>
    public List<ConstraintData> Constraints { get; } = [];

    /// <summary>Whether pictures of the skin are being drawn, so that a frame which showed it now would have to wait.</summary>
    public bool IsBeingDrawn => _attachments.Values.Any(static attachment => attachment.Sprite.IsBeingDrawn);

    /// <summary>The pictures of all attachments.</summary>
    public IEnumerable<Sprite> Sprites => _attachments.Values.Select(static attachment => attachment.Sprite);

    /// <summary>Rises with every attachment, so that figures that wear the skin look again.</summary>
    internal int Version { get; private set; }

    public Attachment? Get(int slot, string name) => _attachments.GetValueOrDefault((slot, name));

    public void Set(int slot, string name, Attachment attachment)
    {
        _attachments[(slot, name)] = attachment;
        Version++;
    }

    /// <summary>Merges another skin into this one. Where both have an attachment, that of the other one counts.</summary>
    public void Add(Skin other)
    {
        Bones.AddRange(other.Bones.Except(Bones));
        Constraints.AddRange(other.Constraints.Except(Constraints));
        foreach (var ((slot, name), attachment) in other._attachments)
            Set(slot, name, attachment);
    }

    // Constraints are compared by name, because a skeleton that takes this skin over has constraints of its own.
    internal bool HasConstraint(string constraintName)
    {
        foreach (var constraint in Constraints)
            if (constraint.Name == constraintName)
                return true;
        return false;
    }

    /// <summary>Draws the skin's pictures on other threads.</summary>
    public void Prepare()
    {
        foreach (var attachment in _attachments.Values)
            attachment.Sprite.Prepare();
    }

    /// <inheritdoc cref="Sprite.PrepareForGood"/>
    public void PrepareForGood()
    {
        foreach (var attachment in _attachments.Values)
            attachment.Sprite.PrepareForGood();
    }

    /// <inheritdoc cref="Sprite.PrepareWithoutWaiting"/>
    public void PrepareWithoutWaiting()
    {
        foreach (var attachment in _attachments.Values)
            attachment.Sprite.PrepareWithoutWaiting();
    }

    /// <summary>Prepares the skin's pictures. The task ends when no frame has to wait for them any more.</summary>
    public Task Drawn(CancellationToken token)
    {
        Prepare();
        return IsDrawn() ? Task.CompletedTask : Wait.Until(IsDrawn, token);

        bool IsDrawn() => !_attachments.Values.Any(static attachment => attachment.Sprite.IsBeingDrawn);
    }
}
