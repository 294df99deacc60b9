namespace Lumora;

public static class ViewParamExtensions
{
    private const string Key = "IsChangeTopBarOnCloseDenied";

    /// <summary>The top bar stays where it is when this popup or message box closes.</summary>
    public static void DenyChangeTopBarOnClose(this ViewParam viewParam) => viewParam.Add(Key, true);
    public static bool IsChangeTopBarOnCloseDenied(this ViewParam? viewParam) => viewParam?.ContainsKey(Key) ?? false;

    /// <summary>The settings that a typed view opens with: default ones when the opener gave none of its kind.</summary>
    internal static T For<T>(this ViewParam? viewParam, View view) where T : ViewParam, new()
    {
        if (viewParam is null)
            Log.Error($"viewParam for {view} is null!", view);
        return viewParam as T ?? new();
    }

    /// <summary>Opens a view and is done when it has closed or its request has come to nothing. The opener's own callbacks run first.</summary>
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
