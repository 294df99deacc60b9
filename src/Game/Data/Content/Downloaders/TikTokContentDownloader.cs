/*
 * Turns tickets into asset addresses: a ticket leads to its pool, the pool's items to videos, and
 * each video to its skeletons, icon, sound and skins. Init ties queueing and deletion to the
 * events of the ticket and data managers.
 */
using Lumora.MiniGames;

namespace Lumora.Data;

/// <summary>Downloads the videos of the first trend ticket, and those of each ticket that the player gains. When the player has completed a ticket's
/// group of videos, these are deleted.</summary>
public sealed class TikTokContentDownloader : ContentDownloader
{
    public override void Init()
    {
        TikTokManager.TicketGained += Add;
        TikTokDataManager.PoolCompleted += Remove;
        FeaturesUnlockDataManager.WhenUnlocked(FeatureNames.DownloadInitialContent, AddFirst);
    }

    private static void AddFirst()
    {
        // With two or more tickets, or none in the storage, nothing is queued here.
        if (TikTokDataManager.Tickets.Count < 2 && TikTokStorage.Tickets is [var first, ..])
            Add(first);
    }

    private static void Add(TikTokTicket ticket)
    {
        foreach (var video in VideosOf(TikTokStorage.FindPool(ticket.PoolId)))
            foreach (var address in (string[])[TikTokGameController.GetPrefabAddress("Nola"), TikTokGameController.GetPrefabAddress("Common"), .. AddressesOf(video)])
                Add(address);
    }

    private static void Remove(TikTokPoolConfig pool)
    {
        // The "Nola" and "Common" prefabs are not among these addresses, so they stay on the
        // device for the videos of other tickets.
        foreach (var address in VideosOf(pool).SelectMany(AddressesOf))
            Remove(address);
    }

    /// <summary>
    /// A missing pool gives an empty sequence, and OfType drops items whose animation is not found.
    /// </summary>
    private static IEnumerable<TikTokAnimationConfig.TikTokTrendVariation> VideosOf(TikTokPoolConfig? pool) =>
        (pool?.Items ?? []).Select(static item => TikTokStorage.FindAnimationConfig(item.TrendAnimKey, item.Variation)).OfType<TikTokAnimationConfig.TikTokTrendVariation>();

    private static IEnumerable<string> AddressesOf(TikTokAnimationConfig.TikTokTrendVariation video) =>
    [
        .. video.UsedSkeletons.Select(TikTokGameController.GetSkeletonDataAssetAddress),
        TikTokGameController.GetTrendIconAddress(video.Animation),
        TikTokGameController.GetSoundAddress(video.Animation),
        .. video.UsedSkins,
    ];
}
