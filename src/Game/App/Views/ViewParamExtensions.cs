using Velmoran.UI;

namespace Lumora;

public static class ViewParamExtensions
{
    private const string Key = "IsChangeTopBarOnCloseDenied";

    /// <summary>The top bar stays where it is when this popup or message box closes.</summary>
    public static void DenyChangeTopBarOnClose(this ViewParam viewParam) => viewParam.Add(Key, true);
    public static bool IsChangeTopBarOnCloseDenied(this ViewParam? viewParam) => viewParam?.ContainsKey(Key) ?? false;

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
