using System.Diagnostics;
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Playthrough;

/// <summary>The sensible player's first days: an hour to begin with, then three visits a day, each until her energy is gone.</summary>
public sealed class Play(int seed, Diary diary)
{
    private static readonly int[] VisitHours = [12, 16, 21];
    private static readonly TimeSpan FirstVisit = TimeSpan.FromHours(1), LongestVisit = TimeSpan.FromMinutes(30);

    private readonly SensiblePlayer _she = new(seed, diary);
    private DateTime _start;
    private TimeSpan _played;

    public string Run(int days)
    {
        using var handset = new Handset(seed);
        _start = handset.Now;
        diary.FirstTime += kind => Console.WriteLine($"{Since(Clock.UtcNow)}  first {kind}");

        var watch = Stopwatch.StartNew();
        Visit(handset, FirstVisit, leavesWithoutEnergy: false, "first hour");
        var firstHour = watch.Elapsed;
        JudgeTheFirstHour();
        for (var day = 0; day < days; day++)
            foreach (var hour in VisitHours)
            {
                handset.Now = _start.Date.AddDays(day).AddHours(hour);
                Visit(handset, LongestVisit, leavesWithoutEnergy: true, hour == VisitHours[^1] ? $"day {day + 1}" : null);
            }
        return $"play: seed {seed}, {days} days, {_played.TotalMinutes:0} minutes, {diary.CountOf(Deeds.Merge)} merges, {diary.CountOf(Deeds.Deliver)} orders, "
            + $"{diary.CountOf(Deeds.Sell)} sales, {diary.CountOf(Deeds.Miss)} misses; the first hour took {firstHour.TotalSeconds:0.0} s, all {watch.Elapsed.TotalSeconds:0.0} s";
    }

    private void JudgeTheFirstHour()
    {
        foreach (var (kind, limit) in (ReadOnlySpan<(string, int)>)[(Deeds.Merge, 10), (Deeds.Deliver, 60)])
            if (!(SecondsUntil(kind) <= limit))
                throw new Finding($"The first {kind} did not come within {limit} s of seeing the board");
        foreach (var kind in (ReadOnlySpan<string>)[Deeds.NoEnergy, Deeds.Sell])
            if (SecondsUntil(kind) < 30 * 60)
                throw new Finding($"The first {kind} stopped her within half an hour");

        double? SecondsUntil(string kind) => (diary.FirstOf(kind) - diary.FirstOf(Deeds.BoardSeen))?.TotalSeconds;
    }

    private string Since(DateTime time) => $@"{time - _start:d\.hh\:mm\:ss}";

    private void Visit(Handset handset, TimeSpan longest, bool leavesWithoutEnergy, string? title)
    {
        handset.Launch();
        FeaturesUnlockDataManager.FeatureUnlocked += feature => diary.Count($"use of \"{feature}\"");
        handset.Play(() => _she.PlayUntil(() => Clock.RealTime >= longest.TotalSeconds || (leavesWithoutEnergy && _she.IsOutOfEnergy)));
        _played += TimeSpan.FromSeconds(Clock.RealTime);
        if (title is not null)
            Console.WriteLine($"{Since(Clock.UtcNow)}  {title}: {Progress()}");
        handset.Close();
    }

    private string Progress()
    {
        var board = GameService.MainGameContainer.MergeDataManager;
        return $"level {PlayerDataManager.Level}, {PlayerDataManager.Bucks} bucks, {PlayerDataManager.Stars} stars, {PlayerDataManager.Gems} gems, "
            + $"{HouseDataManager.GetCompletedPinsCount()} tasks of the house, at work in the {RoomManager.CurrentRoom}, "
            + $"{diary.CountOf(Deeds.Deliver)} orders, {diary.CountOf(Deeds.Produce)} energy used, {board.GetAvailableCellsCount()} cells open, {board.GetFreeCellsCount()} free, "
            + $"{diary.CountOf(Deeds.NoCharges)} s waited for generators, {_played.TotalMinutes:0} minutes played";
    }
}
