namespace Lumora.Shop;

/// <summary>The numbers of interstitials and of seconds after which the offer to end ads opens by itself.</summary>
public sealed class NoAdsConfig
{
    [Stored] private int _interCountBeforeShow, _interTimeoutBeforeShow;
    [Stored] private int _interCountFirstBeforeShow, _interTimeoutFirstBeforeShow;
    [Stored] private int _interCountBeforeShowOnUnlock, _interTimeoutBeforeShowOnUnlock;

    /// <summary>The number of interstitials from one showing of the offer to the next.</summary>
    public int InterCountBeforeShow => _interCountBeforeShow;
    public int InterTimeoutBeforeShow => _interTimeoutBeforeShow;
    /// <summary>The number of interstitials from the start of the game, for a player who has seen the offer.</summary>
    public int InterCountFirstBeforeShow => _interCountFirstBeforeShow;
    public int InterTimeoutFirstBeforeShow => _interTimeoutFirstBeforeShow;
    /// <summary>The number of interstitials for a player who has never seen the offer, and after a remote update.</summary>
    public int InterCountBeforeShowOnUnlock => _interCountBeforeShowOnUnlock;
    public int InterTimeoutBeforeShowOnUnlock => _interTimeoutBeforeShowOnUnlock;
}
