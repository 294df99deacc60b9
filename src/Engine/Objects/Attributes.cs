namespace Engine;

/// <summary>Marks a non-public field that settings assets and templates fill and that copies take over.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class StoredAttribute : Attribute;

/// <summary>Marks a public field that is neither filled from files nor copied.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class NotStoredAttribute : Attribute;

/// <summary>
/// Marks a class of whose kinds this program may not know all, such as those that a remote text names for a newer one.
/// Lists leave out an entry of an unknown kind, with a line in the log.
/// </summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class MayBeUnknownAttribute : Attribute;

/// <summary>Names components that must stand on the same object. Those that are missing are added first, also for a base class.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(params Type[] components) : Attribute
{
    public IReadOnlyList<Type> Components => components;
}

/// <summary>Marks a stored field that <see cref="Json.Overwrite"/> leaves as it is, such as pictures in a remotely tuned table.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class KeepOnOverwriteAttribute : Attribute;

/// <summary>For stored records that derive something from their fields, such as a look-up.</summary>
public interface IReadFromFile
{
    /// <summary>Runs after a file, an overwrite or a copy has filled the fields.</summary>
    void OnAfterDeserialize();

    /// <summary>Runs before the fields are written or copied.</summary>
    void OnBeforeSerialize() { }
}
