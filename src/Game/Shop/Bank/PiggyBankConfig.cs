namespace Lumora.Shop;

/// <summary>The settings of the piggy bank: what each order puts into it, and the amounts from which it can be bought.</summary>
public sealed class PiggyBankConfig
{
    public sealed class ThresholdData
    {
        [Stored] private string _productId = "";
        [Stored] private GameResource _gameResource;

        public string ProductId => _productId;
        public GameResource GameResource => _gameResource;
    }

    [Stored] private DayOfWeek _dayOfWeek;
    [Stored] private int _hour;
    [Stored] private int _hoursDuration;
    [Stored] private int _resourcePerTask;
    /// <summary>The amounts from which the bank can be bought, in rising order. The last one is all that the bank can hold.</summary>
    [Stored] private ThresholdData[] _thresholdsData = [];

    public DayOfWeek DayOfWeek => _dayOfWeek;
    public int Hour => _hour;
    public int HoursDuration => _hoursDuration;
    public int ResourcePerTask => _resourcePerTask;
    public int ThresholdsCount => _thresholdsData.Length;
    public IEnumerable<int> Amounts => _thresholdsData.Select(static threshold => threshold.GameResource.Amount);

    public ThresholdData GetThresholdData(int index) => _thresholdsData[index];
}
