namespace Lumora.Shop;

/// <summary>All offers that run: starter packs and special offers together.</summary>
public static class OfferManager
{
    /// <summary>Whether offers must not open by themselves on the main page, because a lesson leads across it.</summary>
    public static bool DisabledPopupOffersOnMainPage { get; set; }

    public static int Count => StarterPackManager.AvailableOffers.Count + SpecialOffersManager.AvailableOffers.Count;
    public static IEnumerable<OfferProduct> AvailableOffers => StarterPackManager.AvailableOffers.Concat<OfferProduct>(SpecialOffersManager.AvailableOffers);
    /// <summary>A new list of all running offers. The one that ends soonest is first.</summary>
    public static List<OfferProduct> SortedAvailableOffers => [.. AvailableOffers.OrderBy(static offer => offer.Timer?.TimeLeft)];

    /// <summary>All running offers, sorted, for their popup. Missing covers begin to load. Empty while the popup itself is missing.</summary>
    public static async Task<List<OfferProduct>> GetDownloadedOffers()
    {
        if (ViewConfig.GetConfig<SpecialOfferPopup>() is not { } popup || !await popup.IsDownloaded())
            return [];
        var offers = SortedAvailableOffers;
        foreach (var offer in offers)
            await IsDownloaded(offer, download: true);
        return offers;
    }

    public static Task<bool> IsDownloaded(OfferProduct offer, bool download) => SpecialOffersConfig.IsCoverDownloaded(offer.CoverId, download);
}
