namespace Velmoran.UI;

/// <summary>Decides whether a view may open whose content may have to be downloaded first.</summary>
public abstract class OpenAbilityBehaviour
{
    public abstract Task<bool> IsDownloaded();
    /// <summary>Downloads what is missing. When it returns false, the view stays closed.</summary>
    public abstract Task<bool> TryDownload();
}
