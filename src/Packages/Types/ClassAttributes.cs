namespace Velmoran;

/// <summary>A tool for settings opens these by a double click.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class OpenAssetAttribute : Attribute;

/// <summary>What a list of classes calls this one.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TypeNameAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>Lists of classes leave this one out.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class TypeHiddenAttribute : Attribute;
