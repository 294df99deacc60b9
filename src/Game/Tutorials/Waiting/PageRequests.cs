namespace Lumora.Tutorials;

/// <summary>Helps lessons to open a page in place of the one that was asked for.</summary>
public static class PageRequests
{
    /// <summary>Adds the callbacks of the page that was asked for, so that whoever asked hears of this page instead.</summary>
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
