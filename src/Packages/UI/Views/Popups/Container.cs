namespace Velmoran.UI;

/// <summary>A request for a popup or message box.</summary>
public sealed class Container(Type type, ViewParam? param)
{
    public Type Type => type;
    public ViewParam? Param => param;
}
