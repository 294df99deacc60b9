/*
 * Runs a bar from a quest's old progress to its new one, then hides after a pause; BattlePassEntry
 * calls Init before it subscribes Show to progress updates.
 */
namespace Lumora.Meta;

/// <summary>Tells over the board of progress in the season's quests.</summary>
public sealed class BattlePassMergeNotifiersPanel : Element, IRecyclable
{
    public const string Key = "BattlePassMergeNotifiersPanel";
    private const double ShowTime = 2;

    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private Lumora.Merge.PiggyBankProgressBar _bar = null!;

    private Tween? _hiding;

    public void Init(Transform parent)
    {
        Object.SetupToParent(parent.Object);
        _animation.Hide();
    }

    public void Show(int oldProgress, BattlePassTaskSaveData taskData, BaseBattlePassTask task)
    {
        _bar.Init(oldProgress, task.MaxProgress);
        _bar.SetValue(task.Progress, animated: true);
        _animation.DoShow(0).Forget();
        // A new update restarts the pause: with ShowTime 2, a second one at 1.5 moves the hiding
        // from 2 to 3.5.
        _hiding?.Kill();
        _hiding = new Sequence().Interval(ShowTime).Call(() => _animation.DoHide(0).Forget()).EndWith(this);
    }
}
