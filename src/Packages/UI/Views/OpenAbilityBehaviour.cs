namespace Velmoran.UI;

/// <summary>The gate before a view whose content may have to be downloaded first.</summary>
public abstract class OpenAbilityBehaviour
{
    public abstract Task<bool> IsDownloaded();
    /// <summary>False keeps the view closed.</summary>
    public abstract Task<bool> TryDownload();
}
