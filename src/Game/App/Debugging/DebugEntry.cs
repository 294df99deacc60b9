namespace Lumora;

/// <summary>One button of the debug menu. Its texts are in English only.</summary>
/// <param name="State">Returns the present state, which is written behind the name.</param>
/// <param name="ClosesMenu">Whether the menu closes first, and the action runs after that.</param>
public sealed record DebugEntry(string Name, Action Run, Func<string>? State = null, bool ClosesMenu = false)
{
    public string Label => State is null ? Name : $"{Name}: {State()}";

    public static DebugEntry Switch(string name, Func<bool> get, Action<bool> set) => new(name, () => set(!get()), () => get() ? "on" : "off");
}
