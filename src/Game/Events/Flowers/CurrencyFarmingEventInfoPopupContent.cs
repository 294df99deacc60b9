using Lumora.Localization;

namespace Lumora.Events;

public sealed class CurrencyFarmingEventInfoPopupContent : BaseEventBackButtonContent
{
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private ProgressBar _progressBar = null!;
    [Stored] private Text _progressBarText = null!, _timeLeftTimer = null!, _descriptionText = null!;
    [Stored] private CurrencyFarmingEventRewardView _rewardView = null!;
    [Stored] private List<CurrencyEventInfoView> _flowerInfos = [];
    /// <summary>The picture of the flower bed. It is filled from the left, as far as the progress bar.</summary>
    [Stored] private Image _bed = null!;
    /// <summary>The bud that marks the end of the filled part of the flower bed.</summary>
    [Stored] private Transform _bud = null!;

    private readonly CurrencyFarmingEventCountdown _countdown = new();

    public event Action? TimerElapsed;

    public BaseUiAnimation Animation => _animation;

    public void OnOpenStart()
    {
        foreach (var info in _flowerInfos)
            info.Init();
        _descriptionText.Value = Texts.CurrencyFarmingEvent.Description(CurrencyFarmingEventDataManager.EventId);
        _countdown.Follow(_timeLeftTimer, () => TimerElapsed.Raise());
        if (CurrencyFarmingEventDataManager.NextCheckpoint is not { } next)
            return;
        // Flowers that still fly count already, so there may be more than the step needs.
        var collected = CurrencyFarmingEventDataManager.CurrentCurrency;
        var share = next.CurrencyAmount > 0 ? ((float)collected / next.CurrencyAmount).Clamp01() : 1;
        _progressBar.SetValue(share, animated: false);
        _progressBarText.Value = $"{collected}/{next.CurrencyAmount}";
        _bed.FillAmount = share;
        _bud.SetLocalPositionX((share - 0.5f) * _bed.Size.X);
        _rewardView.SetData(next, animated: false).Forget();
    }

    public void OnCloseStart() => _countdown.Leave();

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _countdown.Leave();
        _rewardView.Dispose();
    }
}
