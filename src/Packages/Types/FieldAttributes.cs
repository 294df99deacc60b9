namespace Velmoran;

/// <summary>Tells a tool for settings how to show a field. The game itself reads none of these attributes.</summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class FieldDrawingAttribute : Attribute;

/// <summary>Lets the settings that the field refers to be edited in the place where the field is shown.</summary>
public sealed class EmbeddedEditorAttribute(bool readOnly = false) : FieldDrawingAttribute
{
    public bool ReadOnly => readOnly;
}

public sealed class EmbeddedInspectorAttribute(bool readOnly = false) : FieldDrawingAttribute
{
    public bool ReadOnly => readOnly;
}

/// <summary>Lets any number of an enumeration's flags be chosen.</summary>
public sealed class EnumFlagAttribute : FieldDrawingAttribute;

/// <summary>Shows a number field as the name of a layer.</summary>
public sealed class LayerAttribute : FieldDrawingAttribute;

/// <summary>Marks a field that is kept for old files only.</summary>
public sealed class ObsoleteFieldAttribute(string message = "") : FieldDrawingAttribute
{
    public string Message => message;
}

public sealed class SizeFieldAttribute : FieldDrawingAttribute;

/// <summary>Lets one of the classes that fit the field be chosen from a list.</summary>
public sealed class TypePickerAttribute(string name = "", bool showNull = true, float sizeOffset = 0) : FieldDrawingAttribute
{
    public TypePickerAttribute(string name, float sizeOffset) : this(name, true, sizeOffset) { }
    public TypePickerAttribute(bool showNull) : this("", showNull) { }

    public string Name => name;
    public bool ShowNull => showNull;
    public float SizeOffset => sizeOffset;
}

public sealed class TypeSelectorAttribute : FieldDrawingAttribute;
