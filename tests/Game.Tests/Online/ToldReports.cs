using Lumora.Online;

namespace Lumora.Tests;

internal static class ToldReports
{
    /// <summary>All reports as text: the method or name and the values, without the player's state.</summary>
    public static List<string> Lines => [.. PKBridgeManager.Instance.Native.Reports.InMemory.Select(static report => string.Join(' ', report.Arguments
        .Select(static argument => $"{argument.Value}").Where(static text => text is not ("" or "0") && !text.StartsWith("{\"stars\""))
        .Prepend(report.Method == "trackEvent" ? "" : report.Method)).Trim())];

    public static void Forget() => ((List<Report>)PKBridgeManager.Instance.Native.Reports.InMemory).Clear();
}
