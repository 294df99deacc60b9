namespace Lumora.Tutorials;

/// <summary>For lessons that open something in place of the page that was asked for.</summary>
public static class PageRequests
{
    /// <summary>Whoever asked, such as the start of the game, hears of this page as of his own.</summary>
    public static T InPlaceOf<T>(this T param, ViewParam? asked) where T : ViewParam
    {
        if (asked is null)
            return param;
        param.Open += asked.Open;
        param.Opened = asked.Opened + param.Opened;
        param.Close += asked.Close;
        param.Closed += asked.Closed;
        param.Rejected += asked.Rejected;
        param.Dropped += asked.Dropped;
        return param;
    }
}
