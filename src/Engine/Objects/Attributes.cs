namespace Engine;

/// <summary>Marks a non-public field that settings assets and templates fill and that copies take over.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute : Attribute;

/// <summary>Marks a public field that is neither filled from files nor copied.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>
/// Marks a base class whose subclasses this program may not all know, because a remote text can be written for a newer version. Lists leave out an
/// entry of an unknown class, with a line in the log.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class MayBeUnknownAttribute : Attribute;

/// <summary>
/// Names the components that must stand on the same object. Missing ones are added first. What a base class needs, its subclasses need as well.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(params Type[] components) : Attribute
{
    public IReadOnlyList<Type> Components => components;
}

/// <summary>Marks a stored field that <see cref="Json.Overwrite"/> leaves as it is, such as the pictures in a remotely tuned table.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class KeepOnOverwriteAttribute : Attribute;

/// <summary>Implemented by stored records that derive something from their fields, such as a look-up.</summary>
public interface IReadFromFile
{
    /// <summary>Called after a file, an overwrite or a copy has filled the fields.</summary>
    void OnAfterDeserialize();

    /// <summary>Called before the fields are written or copied.</summary>
    void OnBeforeSerialize() { }
}
