using Lumora.Merge;

namespace Lumora.Events;

/// <summary>
/// The counter that slides in beside the board when a butterfly has been caught. It counts up to the new number and shows the rewards of completed
/// levels, which belong to the player already. If a count is interrupted, the next one shows the rest.
/// </summary>
public sealed class TrophyRoadWidget : IEventWidget
{
    public const string Key = "TrophyRoadWidgetElement";

    /// <summary>The z position of the counter, at which it is in front of the board.</summary>
    private const float WidgetZ = -5;
    /// <summary>How long the counter waits for the butterfly before it begins to count, in seconds.</summary>
    private const float Expectation = 0.5f;
    /// <summary>How long the counter takes to count up, in seconds.</summary>
    private const float CountTime = 0.5f;
    /// <summary>How long the counter stays on screen after it has counted, in seconds.</summary>
    private const float LookTime = 0.7f;

    private static Task<TrophyRoadWidgetElement?>? _loading;
    private static CancellationTokenSource? _run;
    /// <summary>The number of completed levels whose rewards the counter has shown so far.</summary>
    private static int _shownLevels;

    private CancellationTokenRegistration _atClose;

    public static event Action? WidgetHidden;
    public event Action<IEventWidget>? ShowStarted, Hidden;

    /// <summary>The number of butterflies that the counter shows. It can be lower than the number that the player has caught.</summary>
    public static int SeenValue { get; private set; }
    /// <summary>The visible part of the counter beside the board. Null while the counter is not on screen.</summary>
    public static TrophyRoadWidgetElement? Element { get; private set; }
    public static bool IsAllRewardsCollected => MergeCatchEventManager.CurrentConfig is not { } config || _shownLevels >= config.TrophyRoadRewardsCount;
    public float ShowY { get; private set; }

    public static Transform Anchor => Element!.Anchor;
    public static float HiddenPositionX => Element!.HiddenPositionX;
    public static Image ButterflyImage => Element!.ButterflyImage;
    public static Transform Container => Element!.Container;

    private static GameController? Board => GameService.MainGameContainer.GameController;

    /// <summary>Called when a butterfly has reached the counter beside the board.</summary>
    public static void OnButterflyFlightCompleted(int score)
    {
        if (Element != null)
            Element.ShowGain(score);
    }

    public void Init()
    {
        SeenValue = MergeCatchEventManager.CollectedButterflies;
        _shownLevels = MergeCatchEventManager.GetCurrentTrophyRoadLevel();
    }

    public async Task Update(float posY, float delay)
    {
        if (IsAllRewardsCollected || Board is not { } board || board.WhileOpen.IsCancellationRequested)
            return;
        _run?.Cancel();
        var run = (_run = new()).Token;
        if (Element == null)
        {
            var element = await (_loading ??= AddressableRecycler.Get<TrophyRoadWidgetElement>(Key));
            _loading = null;
            if (element == null)
                return;
            if (Element == null)
                Place(element, posY, board.WhileOpen);
        }
        if (!run.IsCancellationRequested)
            Run(Element!, delay, run).Forget();
    }

    private void Place(TrophyRoadWidgetElement element, float posY, CancellationToken boardOpen)
    {
        Element = element;
        element.Init();
        ShowLevel(element, _shownLevels);
        element.Object.SetParent(null);
        element.Transform.LocalPosition = new(0, posY, WidgetZ);
        ShowY = posY;
        ShowStarted.Raise(this);
        _atClose = boardOpen.Register(OnBoardClosed);
    }

    private async Task Run(TrophyRoadWidgetElement element, float delay, CancellationToken run)
    {
        await element.PlayShowAnimation().Ended(run);
        run.ThrowIfCancellationRequested();
        await Wait.Seconds(Expectation, run);
        await CountUp(element, run);
        await Wait.Seconds(delay + LookTime, run);
        await element.PlayHideAnimation().Ended(run);
        run.ThrowIfCancellationRequested();
        Leave();
    }

    private static void ShowLevel(TrophyRoadWidgetElement element, int level)
    {
        if (MergeCatchEventManager.CurrentConfig is not { } config || config.GetTrophyRoadLevelConfig(level) is not { } step)
            return;
        element.UpdateProgress(Math.Clamp(SeenValue - config.GetTotalButterfliesForLevel(level - 1), 0, step.CurrencyThreshold), step.CurrencyThreshold);
        element.UpdateTokenSprites(step).Forget();
    }

    private static async Task CountUp(TrophyRoadWidgetElement element, CancellationToken run)
    {
        var config = MergeCatchEventManager.CurrentConfig!;
        for (var level = _shownLevels; config.GetTrophyRoadLevelConfig(level) is { } step; level++)
        {
            ShowLevel(element, level);
            var start = config.GetTotalButterfliesForLevel(level - 1);
            var isPassed = level < MergeCatchEventManager.GetCurrentTrophyRoadLevel();
            var target = isPassed ? start + step.CurrencyThreshold : MergeCatchEventManager.CollectedButterflies;
            await Tween.Int(static () => SeenValue, value =>
            {
                SeenValue = value;
                element.PlayUpdateProgressAnimation(Math.Clamp(value - start, 0, step.CurrencyThreshold), step.CurrencyThreshold);
            }, Math.Max(SeenValue, target), CountTime).EndWith(element).Ended(run);
            run.ThrowIfCancellationRequested();
            if (!isPassed)
                return;
            _shownLevels = level + 1;
            await element.ShowPrizes(step, run);
        }
    }

    // The rewards that were not shown are on the tray when the board next opens. The counters on the top bar are updated now.
    private void OnBoardClosed()
    {
        _run?.Cancel();
        Init();
        Leave();
        MainTopBar.ApplyInstantly();
    }

    private void Leave()
    {
        if (Element is not { } element)
            return;
        _atClose.Unregister();
        Element = null;
        Hidden.Raise(this);
        WidgetHidden.Raise();
        AddressableRecycler.Release(element);
    }
}
