/*
 * Chooses what the soft hint on a merge board shows. Subscribe ties the hints to the current
 * board's orders and grid, whose events pause or restart the hint as the board changes. The
 * methods in ActionsList then read the live state of the board, and may return null when they have
 * nothing to suggest. They rely on _tasksMechanics and _grid, so on a board without orders
 * ShowHint shows nothing and UnSubscribe stops after its base call.
 */
using Lumora.Data;
using Lumora.House;
using Lumora.Merge;

namespace Lumora.Tutorials;

/// <summary>The hints of a board: the next useful move. Experienced players no longer see the hand for orders, generators and merges.</summary>
public sealed class MergePageSoftTutorial<T> : BasePageSoftTutorial<T> where T : MergePage
{
    /// <summary>How far below the middle of the gifts the hand has to stand to leave their counter readable, in units of the world.</summary>
    private const float BelowGift = 1.3f;

    private GameController _board = null!;
    /// <summary>
    /// Set only after the check for orders in Subscribe, so it may be used wherever _tasksMechanics
    /// is known not to be null.
    /// </summary>
    private MergeGrid? _grid;
    private TasksMechanics? _tasksMechanics;

    public MergePageSoftTutorial()
    {
        RestartOnInputDown = true;
        // These are references to methods, not results, so the list can be built before Subscribe
        // has set the board and the grid.
        ActionsList = [UnlockField, CompletedTask, Reward, Merge, Parent, Consumable, Powerup, Booster, NoFreeSpace];
    }

    /// <summary>
    /// In the linear flow the hints wait until the step Merge_2 is completed. Otherwise they are
    /// held back only while Merge is the current tutorial.
    /// </summary>
    public override bool CanStart => ConstantsConfig.IsLinearFlow
        ? TutorialController.IsStepCompleted(TutorialId.Merge_2)
        : TutorialController.CurrentTutorialId != TutorialId.Merge;

    protected override Func<BaseSoftTutorialAction?>[] ActionsList { get; }

    private static bool KnowsTheGame => FeaturesUnlockDataManager.IsFeatureUnlocked(FeatureNames.MergeSoftTutorialHide);

    protected override void Subscribe()
    {
        base.Subscribe();
        _board = GameService.CurrentGameContainer.GameController!;
        _tasksMechanics = _board.GetMechanics<TasksMechanics>();
        if (_tasksMechanics is null)
        {
            Log.Warning($"The board {_board.GameId} has no orders, and shows no hints");
            return;
        }
        _tasksMechanics.TaskCollectClicked += OnTaskCollectClicked;
        _tasksMechanics.TaskCompleted += OnTaskCompleted;
        _tasksMechanics.TaskList.UpdateStateStarted += Pause;
        _tasksMechanics.TaskList.UpdateStateFinished += RestartHint;
        // The grid is kept because another board may be current when the handlers are removed.
        _grid = _board.Grid;
        _grid.StateChanged += RestartHint;
        _grid.Cleared += MergeHintController.Stop;
    }

    protected override void UnSubscribe()
    {
        base.UnSubscribe();
        if (_tasksMechanics is null)
            return;
        _tasksMechanics.TaskCollectClicked -= OnTaskCollectClicked;
        _tasksMechanics.TaskCompleted -= OnTaskCompleted;
        _tasksMechanics.TaskList.UpdateStateStarted -= Pause;
        _tasksMechanics.TaskList.UpdateStateFinished -= RestartHint;
        _grid!.StateChanged -= RestartHint;
        _grid.Cleared -= MergeHintController.Stop;
    }

    /// <summary>
    /// The methods in ActionsList use the orders and the grid without null checks, so this guard
    /// has to stay in front of them.
    /// </summary>
    protected override void ShowHint()
    {
        if (_tasksMechanics is not null)
            base.ShowHint();
    }

    private void OnTaskCollectClicked(TaskGenerationSystemDataManager.TaskData task) => Pause();
    private void OnTaskCompleted(TaskGenerationSystemDataManager.TaskData task) => Restart();

    // The target of the hint may have moved or gone. While an order is handed over, the end of that starts the delay.
    private void RestartHint()
    {
        Pause();
        if (_tasksMechanics!.CanBeUpdated)
            Continue();
    }

    /// <summary>
    /// Goes through the lockers in the order of the config and takes the first whose button is
    /// shown, can be pressed and is in view. Lockers without a view on this grid drop out at the
    /// null check.
    /// </summary>
    private BaseSoftTutorialAction? UnlockField() => PointAt(TokensConfig.Lockers
        .Where(static area => area.Room.IsUnlocked())
        .Select(area => _grid!.Locks.Find(view => view.LockConfig == area))
        .Where(static view => view != null)
        .Select(static view => view!.ButtonUnlock)
        .FirstOrDefault(button => button is { IsShowed: true, Button.IsActiveAndEnabled: true, Button.Collider.Enabled: true } && _grid!.ListView.IsInView(button.Transform.Position)));

    /// <summary>
    /// Only the first order in the list counts: if the second is completed and the first is not, no
    /// hint comes from here.
    /// </summary>
    private BaseSoftTutorialAction? CompletedTask() => !KnowsTheGame
        && _tasksMechanics!.TaskList.TaskListElements is [{ IsCompleted: true } first, ..] && _tasksMechanics.TaskList.IsInView(first) ? PointAt(first.CollectButton, BelowLabel) : null;

    private BaseSoftTutorialAction? Reward() => _grid!.HasFree() && _tasksMechanics is { RewardsBlock: { } gifts, TaskList: var strip } && strip.IsInView(gifts) ? PointAt(gifts, BelowGift) : null;

    private BaseSoftTutorialAction? Merge()
    {
        // Find has to run first, because its result is read from the static TokenA, which would
        // otherwise date from an earlier search.
        MergeHintController.Find();
        return MergeHintController.TokenA == null ? null
            : KnowsTheGame ? new DoMergeAction(_grid!.Transform)
            : new DoMergeActionWithHand(_grid!.Transform);
    }

    /// <summary>Points at a ready generator that makes what the orders still lack, beginning with the first order.</summary>
    private BaseSoftTutorialAction? Parent()
    {
        if (KnowsTheGame || !_grid!.HasFree())
            return null;
        var ready = Usable(static token => token is GeneratorToken { HasCharges: true });
        foreach (var card in ready.Count > 0 ? _tasksMechanics!.TaskList.TaskListElements : [])
        {
            var present = card.CompletedItems;
            // An item is lacking if it is neither force-completed nor among the completed ones.
            // The generator named by the config's Parent is preferred, and a ready one from
            // GetParents is the fallback; items without a Parent are passed over. If the first
            // order lacks A and B and only B's generator is ready, the hand goes there before the
            // second order is looked at.
            foreach (var target in card.Items.Where(target => !target.IsForceCompleted && !present.Contains(target)))
                if (TokensConfig.GetConfig(target.TokenType, target.Level) is TokenConfig { Parent: { } parent }
                    && (ready.Find(holder => holder.TokenData.Type == parent.Type)
                        ?? ready.Find(holder => TokensConfig.GetParents(target.TokenType)?.Contains(holder.TokenData.Type) == true)) is { } generator)
                    return PointAt(generator);
        }
        return null;
    }

    private BaseSoftTutorialAction? Consumable()
    {
        // The trigger itself still gives a hint: were it 5, five free cells would pass and six
        // would not.
        if (_grid!.FreeCellsCount > ConstantsConfig.ConsumableSoftTutorTrigger)
            return null;
        var collectable = InView(static token => token.Modifier is ConsumableTokenModifier);
        // Tokens without an upgrade are preferred, and the others serve only if there are none.
        return PointAt(collectable.FindAll(static holder => !holder.Token.HasUpgrade).Random() ?? collectable.Random());
    }

    private BaseSoftTutorialAction? Powerup() => _grid!.HasFree() ? PointAt(Usable(static token => token is TokenPowerup { HasCharges: true }).FirstOrDefault()) : null;
    private BaseSoftTutorialAction? Booster() => PointAt(InView(static token => token.Modifier is BoosterTokenModifier).Random());

    /// <summary>On a full board, first points at a token to select, and then at the button that removes it.</summary>
    private BaseSoftTutorialAction? NoFreeSpace()
    {
        if (_grid!.HasFree())
            return null;
        if (_board.SelectedToken is { HasToken: true, TokenData.Modifier: null })
            return PointAt(_board.InfoPanel.RemoveButton);
        return PointAt(InView(static token => token.Modifier is null).FindAll(static holder => !holder.IsQuestItem && holder.Token.GetInfoPanelParams() is { CanBeRemoved: true }).Random());
    }

    /// <summary>
    /// Tests the token object, whereas InView tests its data. A wrapper whose Token is null is left
    /// out, because the type patterns passed in are false for null.
    /// </summary>
    private List<TokenWrapper> Usable(Predicate<BaseToken> predicate) => _grid!.GetTokenWrappers().FindAll(holder => predicate(holder.Token) && _grid.IsInView(holder));
    private List<TokenWrapper> InView(Predicate<TokenData> predicate) => _grid!.FindAll(predicate).FindAll(_grid.IsInView);
}
