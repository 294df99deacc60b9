namespace Velmoran;

/// <summary>Marks assets that a tool for settings opens by a double click.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OpenAssetAttribute : Attribute;

/// <summary>Sets the name of the class in lists of classes.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TypeNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Leaves the class out of lists of classes.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TypeHiddenAttribute : Attribute;
