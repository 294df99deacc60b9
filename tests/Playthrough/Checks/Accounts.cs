using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Newtonsoft.Json.Linq;

namespace Lumora.Playthrough;

/// <summary>Compares the balances with the reports through all launches: each is its start, plus what was received, less what was spent.</summary>
public sealed class Accounts
{
    private static readonly Currency[] Kept = [Currency.Bucks, Currency.Gems, Currency.Stars, Currency.Energy];

    private readonly Dictionary<Currency, long> _starts = [];
    private readonly Dictionary<(Currency Currency, GamePlacement Source), long> _received = [];
    private readonly Dictionary<Currency, long> _spent = [];
    /// <summary>Each balance at the end of the last launch, by the file of reports.</summary>
    private readonly Dictionary<Currency, long> _reported = [];
    /// <summary>What was paid for the events' steps that the player had reached before the first check.</summary>
    private Dictionary<(Currency, GamePlacement), long>? _earlierPrizes;
    private EnergyController? _mainEnergy;

    /// <summary>The number of taps on events' boards, which count toward the same saved total as those on the main one.</summary>
    public long SpentAtEvents { get; private set; }

    /// <summary>Follows the game's reports. It must run before the game's own steps at each launch.</summary>
    public void Listen()
    {
        PlayerDataManager.CurrencyReceived += Receive;
        EnergyController.EnergyRecovered += Receive;
        EnergyController.EnergySpentStatic += () => SpentAtEvents++;
        GameService.NewCurrentContainerSet += FollowMainBoard;
        PlayerDataManager.CurrencySpent += spend =>
        {
            _spent[spend.Currency] = _spent.GetValueOrDefault(spend.Currency) + spend.Amount;
            // This was the price of tidying up, and no tap.
            if (spend.Currency == Currency.EventEnergy && spend.Total < spend.TotalBefore)
                SpentAtEvents--;
        };
    }

    /// <summary>Compares each balance with what was received and spent. The first call sets the balances at the start.</summary>
    public void Check()
    {
        FollowMainBoard();
        foreach (var currency in Kept)
        {
            var change = _received.Where(entry => entry.Key.Currency == currency).Sum(static entry => entry.Value) - Spent(currency);
            var balance = PlayerDataManager.GetQuantity(currency);
            if (!_starts.TryAdd(currency, balance - change) && _starts[currency] + change != balance)
                throw new Finding($"The player has {balance} {currency}, and by the reports it should be {_starts[currency] + change}");
        }
    }

    /// <summary>Checks at the end of a visit that each event has paid what its steps promise, once. The first call sets what was paid
    /// before.</summary>
    public void CheckPrizes(IEnumerable<EventRun> runs)
    {
        var promised = runs.SelectMany(static run => Kept.Select(currency => (Kind: (currency, run.Prizes.Source), Amount: run.Paid(currency))))
            .GroupBy(static prize => prize.Kind, static prize => prize.Amount).ToDictionary(static kind => kind.Key, static kind => kind.Sum());
        _earlierPrizes ??= promised.ToDictionary(static kind => kind.Key, kind => kind.Value - _received.GetValueOrDefault(kind.Key));
        foreach (var (kind, amount) in promised)
            if (amount - _earlierPrizes.GetValueOrDefault(kind) is var due && kind.Source != default && _received.GetValueOrDefault(kind) != due)
                throw new Finding($"{kind.Source} has paid {_received.GetValueOrDefault(kind)} {kind.currency}, and its steps promise {due}");
    }

    /// <summary>Checks at the end of a launch that the changes of bucks and gems in the file of reports add up to the player's balances. Returns the
    /// lines that the launch has added to the file.</summary>
    public List<string> CheckReports()
    {
        var lines = TakeReports();
        var reports = lines.ConvertAll(JObject.Parse);
        foreach (var (currency, kind) in (ReadOnlySpan<(Currency, string)>)[(Currency.Bucks, "trackSoft"), (Currency.Gems, "trackHard")])
        {
            var changes = reports.FindAll(report => ((string)report["method"]!).StartsWith(kind, StringComparison.Ordinal));
            var balance = _reported.TryGetValue(currency, out var last) ? last : changes is [var first, ..] ? (long?)first["total"] ?? 0 : PlayerDataManager.GetQuantity(currency);
            balance += changes.Sum(static report => ((long?)report["amount"] ?? 0) * (((string)report["method"]!).EndsWith("Income", StringComparison.Ordinal) ? 1 : -1));
            if (balance != PlayerDataManager.GetQuantity(currency))
                throw new Finding($"The player has {PlayerDataManager.GetQuantity(currency)} {currency}, and by the file of reports it should be {balance}");
            _reported[currency] = balance;
        }
        return lines;
    }

    /// <summary>Where a currency came from, the largest source first.</summary>
    public string Sources(Currency currency) => $"{currency} from " + string.Join(", ", _received
        .Where(entry => entry.Key.Currency == currency && entry.Value > 0).OrderByDescending(static entry => entry.Value).Select(static entry => $"{entry.Key.Source} {entry.Value}"));

    // With a flow from the remote configuration the game has a real data folder, and the reports lie in a file there.
    private static List<string> TakeReports()
    {
        if (DataFolder.Path is null)
            return [.. PKBridgeManager.Instance.Native.Reports.InMemory.Select(static report => report.ToJson())];
        var file = Path.Combine(DataFolder.Path, ReportFile.Name);
        string[] lines = File.ReadAllLines(file);
        File.Delete(file);
        return [.. lines];
    }

    // A tap on the board is not reported as a transaction, but only counted in the saved total.
    private long Spent(Currency currency) => currency == Currency.Energy ? PlayerDataManager.GetSpentCurrency(currency) - SpentAtEvents : _spent.GetValueOrDefault(currency);

    // An event's board still takes a tap while it closes, when the main board is already the current one.
    private void FollowMainBoard()
    {
        if (GameService.MainGameContainer.MergeDataManager.EnergyController is var energy && energy == _mainEnergy)
            return;
        _mainEnergy = energy;
        energy.EnergySpent += () => SpentAtEvents--;
    }

    private void Receive(CurrencyTransactionInfo gain) =>
        _received[(gain.Currency, gain.GamePlacement)] = _received.GetValueOrDefault((gain.Currency, gain.GamePlacement)) + gain.Amount;
}
