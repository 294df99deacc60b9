using Lumora.Data;
using Lumora.Merge;
using Lumora.Online;
using Newtonsoft.Json.Linq;

namespace Lumora.Playthrough;

/// <summary>Keeps the books through all launches: each balance is its start, plus what was reported received, less what was reported spent.</summary>
public sealed class Accounts
{
    private static readonly Currency[] Kept = [Currency.Bucks, Currency.Gems, Currency.Stars, Currency.Energy];

    private readonly Dictionary<Currency, long> _starts = [];
    private readonly Dictionary<(Currency Currency, GamePlacement Source), long> _received = [];
    private readonly Dictionary<Currency, long> _spent = [];
    /// <summary>At the end of the last launch.</summary>
    private readonly Dictionary<Currency, long> _reported = [];
    /// <summary>What the steps that she had already reached when the books were opened have paid.</summary>
    private Dictionary<(Currency, GamePlacement), long>? _earlierPrizes;
    private EnergyController? _mainEnergy;

    /// <summary>Taps on an event's board count toward the same saved total.</summary>
    public long SpentAtEvents { get; private set; }

    /// <summary>Before the game's own steps of each launch.</summary>
    public void Listen()
    {
        PlayerDataManager.CurrencyReceived += Receive;
        EnergyController.EnergyRecovered += Receive;
        EnergyController.EnergySpentStatic += () => SpentAtEvents++;
        GameService.NewCurrentContainerSet += FollowMainBoard;
        PlayerDataManager.CurrencySpent += spend =>
        {
            _spent[spend.Currency] = _spent.GetValueOrDefault(spend.Currency) + spend.Amount;
            // No tap: it was the price of tidying up.
            if (spend.Currency == Currency.EventEnergy && spend.Total < spend.TotalBefore)
                SpentAtEvents--;
        };
    }

    /// <summary>The first call opens the books.</summary>
    public void Check()
    {
        FollowMainBoard();
        foreach (var currency in Kept)
        {
            var change = _received.Where(entry => entry.Key.Currency == currency).Sum(static entry => entry.Value) - Spent(currency);
            var balance = PlayerDataManager.GetQuantity(currency);
            if (!_starts.TryAdd(currency, balance - change) && _starts[currency] + change != balance)
                throw new Finding($"She has {balance} {currency}, and by the reports it should be {_starts[currency] + change}");
        }
    }

    /// <summary>At the end of a visit: each event has paid what its steps promise, once. Tickets pay more. The first call opens the books.</summary>
    public void CheckPrizes(IEnumerable<EventRun> runs)
    {
        var promised = runs.SelectMany(static run => Kept.Select(currency => (Kind: (currency, run.Prizes.Source), Amount: run.Paid(currency))))
            .GroupBy(static prize => prize.Kind, static prize => prize.Amount).ToDictionary(static kind => kind.Key, static kind => kind.Sum());
        _earlierPrizes ??= promised.ToDictionary(static kind => kind.Key, kind => kind.Value - _received.GetValueOrDefault(kind.Key));
        foreach (var (kind, amount) in promised)
            if (amount - _earlierPrizes.GetValueOrDefault(kind) is var due && kind.Source != default && _received.GetValueOrDefault(kind) != due)
                throw new Finding($"{kind.Source} has paid {_received.GetValueOrDefault(kind)} {kind.currency}, and its steps promise {due}");
    }

    /// <summary>
    /// At the end of a launch. Whoever has only the file of reports, and adds up what it says of bucks and gems, must arrive at what
    /// she has. Returns the lines that the launch has added to it.
    /// </summary>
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
                throw new Finding($"She has {PlayerDataManager.GetQuantity(currency)} {currency}, and by the file of reports it should be {balance}");
            _reported[currency] = balance;
        }
        return lines;
    }

    /// <summary>Where a currency came from, the largest source first.</summary>
    public string Sources(Currency currency) => $"{currency} from " + string.Join(", ", _received
        .Where(entry => entry.Key.Currency == currency && entry.Value > 0).OrderByDescending(static entry => entry.Value).Select(static entry => $"{entry.Key.Source} {entry.Value}"));

    // In a flow that the remote configuration asks for she plays with a real data folder.
    private static List<string> TakeReports()
    {
        if (DataFolder.Path is null)
            return [.. PKBridgeManager.Instance.Native.Reports.InMemory.Select(static report => report.ToJson())];
        var file = Path.Combine(DataFolder.Path, ReportFile.Name);
        string[] lines = File.ReadAllLines(file);
        File.Delete(file);
        return [.. lines];
    }

    // A tap on the board is no transaction, and is reported only to the saved total.
    private long Spent(Currency currency) => currency == Currency.Energy ? PlayerDataManager.GetSpentCurrency(currency) - SpentAtEvents : _spent.GetValueOrDefault(currency);

    // An event's board still takes a tap while it closes, and then the main one is current already.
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
