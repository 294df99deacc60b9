namespace Lumora.Shop;

/// <summary>How many interstitials, and how many seconds, come before the no-ads box opens by itself.</summary>
public sealed class NoAdsConfig
{
    [Stored] private int _interCountBeforeShow, _interTimeoutBeforeShow;
    [Stored] private int _interCountFirstBeforeShow, _interTimeoutFirstBeforeShow;
    [Stored] private int _interCountBeforeShowOnUnlock, _interTimeoutBeforeShowOnUnlock;

    /// <summary>After each showing.</summary>
    public int InterCountBeforeShow => _interCountBeforeShow;
    public int InterTimeoutBeforeShow => _interTimeoutBeforeShow;
    /// <summary>From the start of a run, for a player who has seen the box.</summary>
    public int InterCountFirstBeforeShow => _interCountFirstBeforeShow;
    public int InterTimeoutFirstBeforeShow => _interTimeoutFirstBeforeShow;
    /// <summary>For one who never has, and after a remote update.</summary>
    public int InterCountBeforeShowOnUnlock => _interCountBeforeShowOnUnlock;
    public int InterTimeoutBeforeShowOnUnlock => _interTimeoutBeforeShowOnUnlock;
}
