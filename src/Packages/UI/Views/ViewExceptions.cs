namespace Velmoran.UI;

public sealed class ViewConfigMissingException(Type view) : Exception($"There are no settings for {view.Name}");

/// <summary>Thrown when the view that was loaded for a class is one of another class.</summary>
public sealed class ViewMissingException(Type view) : Exception($"What was loaded for {view.Name} is another view");
