using Lumora.Merge;

namespace Lumora.Events;

/// <summary>Counts the points of a ball beside the board, and lets the prizes fly that they have won. They are paid by then.</summary>
public sealed class SpawnThrowEventWidget : IEventWidget
{
    private static Tween? _tween;

    private bool _isLoading;

    public event Action<IEventWidget>? ShowStarted;
    public event Action<IEventWidget>? Hidden;

    /// <summary>The points that it has counted.</summary>
    public static float SeenValue { get; internal set; }
    /// <summary>While it is on screen.</summary>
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
            // The one on its way counts this ball too.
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

    /// <summary>Also when the board closes before it has counted all.</summary>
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

    /// <summary>What has not been counted on screen never will be.</summary>
    private static void CatchUp()
    {
        foreach (var prize in SpawnThrowEventManager.GetPrizesSince((int)SeenValue))
            MainTopBar.CatchUp(prize.Currency, CurrencyBarUpdateType.ApplyInstantly);
        SeenValue = SpawnThrowEventManager.CurrentProgress;
        SpawnThrowEventManager.OnPointsSeen();
    }
}
