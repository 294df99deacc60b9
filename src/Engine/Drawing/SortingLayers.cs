namespace Engine;

/// <summary>The named layers that order drawing inside a queue, from the back to the front.</summary>
public static class SortingLayers
{
    private sealed class State
    {
        public string[] Names = ["Back", Default, "Front"];
    }

    /// <summary>The layer of renderers that name none, or one that does not exist.</summary>
    public const string Default = "Default";

    public static IReadOnlyList<string> Names
    {
        get => Game.Current.Part<State>().Names;
        set
        {
            if (!value.Contains(Default) || value.Count > 255)
                throw new ArgumentException($"At most 255 layers, and one of them is {Default}", nameof(value));
            Game.Current.Part<State>().Names = [.. value];
            foreach (var scene in Scene.All)
                foreach (var renderer in scene.Roots.SelectMany(static r => r.AllBelow<Renderer>()))
                    renderer.ForgetSortingLayer();
            Game.Current.World.RenderersVersion++;
        }
    }

    internal static int IndexOf(string name)
    {
        var names = Game.Current.Part<State>().Names;
        return Array.IndexOf(names, name) is >= 0 and var index ? index : Array.IndexOf(names, Default);
    }
}
