namespace Lumora;

public static class Views
{
    /// <summary>False for a view that has no screen yet. What would lead there stays out of sight until it has one.</summary>
    public static bool Exists<T>() where T : View => !typeof(T).IsAssignableTo(typeof(IComingView));
}
