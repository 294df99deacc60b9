namespace Lumora;

public static class ViewParamExtensions
{
    private const string Key = "IsChangeTopBarOnCloseDenied";

    /// <summary>Keeps the top bar on its layer when this popup or message box closes.</summary>
    public static void DenyChangeTopBarOnClose(this ViewParam viewParam) => viewParam.Add(Key, true);
    public static bool IsChangeTopBarOnCloseDenied(this ViewParam? viewParam) => viewParam?.ContainsKey(Key) ?? false;

    /// <summary>Returns the parameters as the type that the view expects, or default ones if the caller gave none of this type.</summary>
    internal static T For<T>(this ViewParam? viewParam, View view) where T : ViewParam, new()
    {
        if (viewParam is null)
            Log.Error($"viewParam for {view} is null!", view);
        return viewParam as T ?? new();
    }

    /// <summary>Opens a view, and returns when it has closed or could not open. The caller's own handlers run first.</summary>
    internal static Task UntilGone(this ViewParam param, Action<ViewParam> open)
    {
        var gone = new TaskCompletionSource();
        param.Closed += End;
        param.Rejected += End;
        param.Dropped += End;
        open(param);
        return gone.Task;

        void End() => gone.TrySetResult();
    }
}
