namespace Velmoran;

/// <summary>Says how a tool for settings should show a field. The game itself reads none of these.</summary>
[AttributeUsage(AttributeTargets.Field)]
public abstract class FieldDrawingAttribute : Attribute;

/// <summary>The settings that the field names, opened in place.</summary>
public sealed class EmbeddedEditorAttribute(bool readOnly = false) : FieldDrawingAttribute
{
    public bool ReadOnly => readOnly;
}

public sealed class EmbeddedInspectorAttribute(bool readOnly = false) : FieldDrawingAttribute
{
    public bool ReadOnly => readOnly;
}

/// <summary>Any number of an enumeration's flags.</summary>
public sealed class EnumFlagAttribute : FieldDrawingAttribute;

/// <summary>A number of one of the layers.</summary>
public sealed class LayerAttribute : FieldDrawingAttribute;

/// <summary>Kept for old files only.</summary>
public sealed class ObsoleteFieldAttribute(string message = "") : FieldDrawingAttribute
{
    public string Message => message;
}

public sealed class SizeFieldAttribute : FieldDrawingAttribute;

/// <summary>One of the classes that fit the field, chosen from a list.</summary>
public sealed class TypePickerAttribute(string name = "", bool showNull = true, float sizeOffset = 0) : FieldDrawingAttribute
{
    public TypePickerAttribute(string name, float sizeOffset) : this(name, true, sizeOffset) { }
    public TypePickerAttribute(bool showNull) : this("", showNull) { }

    public string Name => name;
    public bool ShowNull => showNull;
    public float SizeOffset => sizeOffset;
}

public sealed class TypeSelectorAttribute : FieldDrawingAttribute;
