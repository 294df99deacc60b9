namespace Lumora.Online;

public static class PKUtils
{
    /// <summary>Writes the SDK's error line and sends its error event.</summary>
    public static void HandleError(string message)
    {
        PellkitDebug.LogError(message);
        Pellkit.trackEvent("pk_vantor_exception", message);
    }
}
