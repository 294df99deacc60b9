using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// The counter that slides in beside the board when a ball has scored. It counts up the new points and shows the prizes they have won, which belong
/// to the player already.
/// </summary>
public sealed class SpawnThrowEventWidget : IEventWidget
{
    private static Tween? _tween;

    private bool _isLoading;

    public event Action<IEventWidget>? ShowStarted;
    public event Action<IEventWidget>? Hidden;

    /// <summary>The number of points that the counter beside the board has shown so far.</summary>
    public static float SeenValue { get; internal set; }
    /// <summary>The visible part of the counter beside the board. Null while the counter is not on screen.</summary>
    public static SpawnThrowEventWidgetElement? Element { get; private set; }

    public float ShowY { get; private set; }

    public void Init() => SeenValue = SpawnThrowEventManager.CurrentProgress;

    public async Task Update(float posY, float delay)
    {
        if (GameService.MainGameContainer.GameController is not { WhileOpen: { IsCancellationRequested: false } whileOpen } board)
            return;
        _tween?.Kill();
        if (Element == null)
        {
            // An element is being loaded already, and will count this ball too.
            if (_isLoading)
                return;
            _isLoading = true;
            SpawnThrowEventWidgetElement? element;
            try
            {
                element = await AddressableRecycler.Get<SpawnThrowEventWidgetElement>(nameof(SpawnThrowEventWidgetElement));
            }
            finally
            {
                _isLoading = false;
            }
            if (element == null || whileOpen.IsCancellationRequested || !SpawnThrowEventManager.IsRunning)
            {
                AddressableRecycler.Release(element);
                CatchUp();
                return;
            }
            Element = element;
            element.Parent = null;
            element.Object.SetLayer(LayerHelper.Page, withChildren: true);
            element.LocalPosition = new(0, ShowY = posY, -5);
            element.Init(SpawnThrowEventManager.CurrentConfig!, board);
            ShowStarted.Raise(this);
            whileOpen.Register(Leave);
        }
        _tween = new Sequence()
            .Append(Element.PlayShowAnimation())
            .Append(Element.PlayProgressAnimation(SeenValue))
            .Append(Element.PlayHideAnimation())
            .Call(Leave)
            .BindTo(Element);
    }

    /// <summary>Removes the counter from the screen, even if the board closes before all points have been counted.</summary>
    private void Leave()
    {
        if (Element is not { } element)
            return;
        Element = null;
        _tween?.Kill();
        _tween = null;
        AddressableRecycler.Release(element);
        Hidden.Raise(this);
        CatchUp();
    }

    /// <summary>Counts all points as shown, and updates the top bar's counters for prizes whose flight could not be shown.</summary>
    private static void CatchUp()
    {
        foreach (var prize in SpawnThrowEventManager.GetPrizesSince((int)SeenValue))
            MainTopBar.CatchUp(prize.Currency, CurrencyBarUpdateType.ApplyInstantly);
        SeenValue = SpawnThrowEventManager.CurrentProgress;
        SpawnThrowEventManager.OnPointsSeen();
    }
}
