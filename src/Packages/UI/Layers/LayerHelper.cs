namespace Velmoran.UI;

/// <summary>The layers of the screen, the lowest first as they are drawn: 15, 9, 11, 13, 17, 19.</summary>
public static class LayerHelper
{
    public const int Page = 9;
    public const int Popup = 11;
    public const int MessageBox = 13;
    /// <summary>What lies below all pages: the house, boards and stories.</summary>
    public const int Interactive = 15;
    public const int Tutorial = 17;
    /// <summary>Ads and the support page. Their camera exists only while one is shown, and no lesson may narrow it.</summary>
    public const int Ads = 19;
}
