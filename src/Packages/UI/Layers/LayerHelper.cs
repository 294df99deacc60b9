namespace Velmoran.UI;

/// <summary>The layers of the screen. They are drawn in the order 15, 9, 11, 13, 17, 19.</summary>
public static class LayerHelper
{
    public const int Page = 9;
    public const int Popup = 11;
    public const int MessageBox = 13;
    /// <summary>The layer below all pages, with the house, the boards and the stories.</summary>
    public const int Interactive = 15;
    public const int Tutorial = 17;
    /// <summary>The layer of ads and the support page. Its camera exists only while one is shown, and no lesson may restrict its touches.</summary>
    public const int Ads = 19;
}
