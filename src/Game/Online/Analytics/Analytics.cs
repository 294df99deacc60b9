namespace Lumora.Online;

/// <summary>Reports what players do.</summary>
public static class Analytics
{
    public static void Event(string eventName, int param1, int param2, string extra1, int param3, int param4, string extra2, string tag) =>
        Log.Info($"trackEvent eventName: {eventName}, param1: {param1}, param2: {param2}, extra1: {extra1}, param3: {param3}, param4: {param4}, extra2: {extra2}, tag: {tag}");
}
