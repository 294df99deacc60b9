namespace Lumora.MiniGames;

/// <summary>Makes the next question of the trend game from the player's tickets and the videos that have not been found yet.</summary>
public static class TikTokLevelModelGenerator
{
    private const int FakeTrends = 2;

    /// <summary>Makes the next question, and spends tickets for which no video is left. Null, with an error in the log, if there is none.</summary>
    public static TikTokLevelModel? GenerateNext()
    {
        var ticket = FindTikTokTicket(out var emptyTickets);
        emptyTickets.ForEach(TikTokManager.Spend);
        if (ticket is null)
            return Fail("Ticket not found");
        if (TikTokStorage.FindPool(ticket.PoolId) is not { } pool)
            return Fail($"Tiktok pool with ID [{ticket.PoolId}] not found");

        var uncompleted = UncompletedOf(pool);
        if (uncompleted.Length == 0)
            return Fail("There isn't any uncompleted tiktoks");
        // After a wrong answer the next question is about another video, if there is one.
        var correct = uncompleted.Length == 1 ? uncompleted[0] : Array.FindAll(uncompleted, item => item.Id != ticket.GetLastViewedId()).Random();
        if (correct is null)
            return Fail("Correct tiktok not found");
        if (TikTokStorage.FindAnimationConfig(correct.TrendAnimKey, correct.Variation) is not { } correctVideo)
            return Fail($"Correct tiktok animation [{correct.TrendAnimKey}] [{correct.Variation}] not found");

        if (pool.IncorrectItems.Random() is not { } wrong)
            return Fail($"Wrong tiktok not found in pool [{pool.ID}]");
        if (TikTokStorage.FindAnimationConfig(wrong.TrendAnimKey, wrong.Variation) is not { } wrongVideo)
            return Fail($"Wrong tiktok animation [{wrong.TrendAnimKey}] [{wrong.Variation}] not found");

        var trends = TikTokStorage.FakeTrends.RandomRange(FakeTrends, unique: true).Select(static label => new TikTokTrendData(label, IsCorrect: false))
            .Append(new(correct.Trend, IsCorrect: true));
        TikTokChoiceModel[] choices = [new(correct, correctVideo, isCorrect: true), new(wrong, wrongVideo, isCorrect: false)];
        Log.Info($"Generated tiktok with ticket [{ticket.ID}], pool [{pool.ID}]");
        return new(ticket, [.. trends.Shuffle()], [.. choices.Shuffle()]);
    }

    /// <summary>Finds the oldest ticket with a video that has not been found, or else the last ticket, which gives no question.</summary>
    private static TikTokTicket? FindTikTokTicket(out List<TikTokTicket> emptyTickets)
    {
        emptyTickets = [];
        TikTokTicket? ticket = null;
        foreach (var id in TikTokDataManager.Tickets)
        {
            ticket = TikTokStorage.FindTicket(id);
            if (ticket is null)
                continue;
            if (TikTokStorage.FindPool(ticket.PoolId) is not { } pool || UncompletedOf(pool).Length > 0)
                return ticket;
            emptyTickets.Add(ticket);
        }
        return ticket;
    }

    private static TikTokPoolConfig.TikTokPoolItem[] UncompletedOf(TikTokPoolConfig pool) =>
        Array.FindAll(pool.CorrectItems, item => !TikTokDataManager.GetCompletedIds(pool.ID).Contains(item.Id));

    private static TikTokLevelModel? Fail(string fault)
    {
        Log.Error(fault);
        return null;
    }
}
