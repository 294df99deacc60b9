namespace Lumora;

/// <summary>One button of the debug menu. Testers read English.</summary>
/// <param name="State">Written behind the name.</param>
/// <param name="ClosesMenu">It runs when the menu has gone.</param>
public sealed record DebugEntry(string Name, Action Run, Func<string>? State = null, bool ClosesMenu = false)
{
    public string Label => State is null ? Name : $"{Name}: {State()}";

    public static DebugEntry Switch(string name, Func<bool> get, Action<bool> set) => new(name, () => set(!get()), () => get() ? "on" : "off");
}
