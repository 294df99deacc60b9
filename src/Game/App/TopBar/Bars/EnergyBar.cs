/*
 * Shows the energy of the controller that the virtual property EnergyController returns, so a
 * subclass can point the whole bar at another board. DoShow subscribes to that controller, which
 * from then on drives the bar: TimerChange rewrites the countdown, and ValueChanged applies the
 * new amount. Hiding leaves the subscriptions in place; the next DoShow that the tutorial lets
 * through renews them, and OnDestroy ends them.
 */
using System.Globalization;
using Lumora.Merge;
using Lumora.Tutorials;

namespace Lumora;

/// <summary>The main board's energy, with the countdown to the next unit. It shows a new amount at once, without counting.</summary>
public class EnergyBar : BaseTopBar
{
    [Stored] private Transform _containerTimer = null!;
    [Stored] private Text _timerText = null!;
    [Stored] private TopBarPlus _plus = null!;

    /// <summary>The controller that the bar listens to. It can differ from the current one when an event's board has been replaced.</summary>
    private EnergyController? _followed;
    private Tween? _punch;

    public override int CurrencyValue => EnergyController.Amount;
    public bool IsMaxAmount => CurrencyValue >= EnergyController.MaxEnergy;
    public bool CanBePurchased => EnergyController.CanBePurchased;

    protected virtual EnergyController EnergyController => GameService.MainGameContainer.MergeDataManager.EnergyController;
    protected override string FxName => "FlightEnergy";
    protected override bool AnswersTap => CanBeClicked && CanBePurchased;

    /// <summary>Writes the time as minutes and seconds. In the last minute, fractions of a second above a tenth are rounded up.</summary>
    public static ReadOnlySpan<char> CountdownText(TimeSpan timeLeft, Span<char> room)
    {
        // With 30.05 seconds left, 29.95 is rounded up and shows 00:30, while 30.2 shows 00:31. At
        // 59.5 the result is 60, which shows 01:00. A negative time shows 00:00.
        var shown = timeLeft.TotalSeconds < 60 ? TimeSpan.FromSeconds(Math.Max(0, Math.Ceiling(timeLeft.TotalSeconds - 0.1))) : timeLeft;
        shown.Minutes.TryFormat(room, out _, "D2", CultureInfo.InvariantCulture);
        room[2] = ':';
        shown.Seconds.TryFormat(room[3..], out _, "D2", CultureInfo.InvariantCulture);
        // The result is a slice of the caller's buffer, which must hold at least five characters.
        return room[..5];
    }

    public override Task DoShow(int layer = LayerHelper.Page, float delay = 0)
    {
        if (!TutorialController.IsEnergyBarAvailable)
            return Task.CompletedTask;
        _plus.Object.SetActive(CanBePurchased);
        Subscribe();
        ShowTimerIfNotFull();
        Object.SetActive(true);
        return base.DoShow(layer, delay);
    }

    public override Task DoHide(float delay = 0)
    {
        ApplyInstantly();
        return base.DoHide(delay);
    }

    public override void ApplyInstantly()
    {
        // Ends the previous punch, so that two tweens do not drive the same scale when amounts
        // change in quick succession.
        _punch?.Kill();
        _punch = Text.Transform.Change(scale: 1.25f, duration: 0.8f);
        ShowTimerIfNotFull();
        base.ApplyInstantly();
    }

    public override Task ApplyWithEffects(Vector3 startPosition, int startLayer, int particlesCount, float bounceDuration, float flyDuration, bool isRandomPosition = true)
    {
        ShowTimerIfNotFull();
        return base.ApplyWithEffects(startPosition, startLayer, particlesCount, bounceDuration, flyDuration, isRandomPosition);
    }

    public void HidePlus() => _plus.Hide();

    protected override void OnDestroy()
    {
        Unsubscribe();
        base.OnDestroy();
    }

    private void Subscribe()
    {
        // Each repeated showing comes through here, so the old handlers go first; otherwise one
        // event would be handled twice.
        Unsubscribe();
        _followed = EnergyController;
        _followed.TimerChange += OnTimerChanged;
        _followed.ValueChanged += OnValueChanged;
        OnTimerChanged(_followed.RecoverDateTime - EnergyController.Now);
        if (!CanBePurchased)
            TutorialDataManager.Completed += OnTutorialCompleted;
    }

    private void Unsubscribe()
    {
        // Goes through the stored controller, since the property may return another one by now.
        _followed?.TimerChange -= OnTimerChanged;
        _followed?.ValueChanged -= OnValueChanged;
        TutorialDataManager.Completed -= OnTutorialCompleted;
    }

    private void ShowTimerIfNotFull() => _containerTimer.Object.SetActive(!IsMaxAmount);

    private void OnTimerChanged(TimeSpan timeLeft)
    {
        if (!IsMaxAmount)
            _timerText.Write(CountdownText(timeLeft, stackalloc char[5]));
    }

    private void OnValueChanged()
    {
        // Completes a running sequence first, so that it cannot go on over the amount applied
        // next.
        Sequence?.Kill(complete: true);
        ApplyInstantly();
    }

    private void OnTutorialCompleted(TutorialId id)
    {
        if (id != EnergyController.TutorialIdDependency)
            return;
        // The wait ends with this one lesson, and the plus appears without a new showing.
        TutorialDataManager.Completed -= OnTutorialCompleted;
        _plus.Object.SetActive(true);
    }
}
