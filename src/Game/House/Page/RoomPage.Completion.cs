using Lumora.Data;
using Lumora.Merge;
using Lumora.Meta;

namespace Lumora.House;

// This half shows what follows each task: rewards, levels, the progress bar, the room's box and the next pins.
public sealed partial class RoomPage
{
    [Stored] private ParticleSystem _confetti = null!;

    /// <summary>
    /// Shows the room's progress, or the rating of a finished room. It also pays what the room has earned and never received, for example because the
    /// program was closed too soon.
    /// </summary>
    public async Task ShowProgressBar()
    {
        var room = CurrentRoom.Room;
        if (ConstantsConfig.IsDefaultFlow && room.IsCompleted())
        {
            await ShowRating(room);
            return;
        }
        if (!ConstantsConfig.IsDefaultFlow || !room.IsUnlocked() || room.Rewards() is not { Length: > 0 } rewards)
            return;
        await _tasksProgressView.Show(room, [.. rewards.OfType<BaseReward>()]);
        if (RoomRewards.PayMissed(room) is not { } drops)
            return;
        await _tasksProgressView.ApplyOnShow(room.CurrentProgress());
        await DoShowRoomBox(room, drops);
    }

    private Task ShowRating(Room room)
    {
        SetRating(room);
        _ratingView.ApplyInstantly();
        return _ratingView.DoShow();
    }

    private void SetRating(Room room) =>
        (_ratingView.MaxRating, _ratingView.Progress) = (ConstantsConfig.RoomRates.MaxRate, room.Rating());

    /// <summary>Shows the new rating of a finished room. Stars fly in only when there are more of them now.</summary>
    private void UpdateRating(RoomTask task)
    {
        SetRating(task.Room);
        (_ratingView.Progress > _ratingView.CurrentProgress ? _ratingView.ApplyWithEffects(task.Pin.Position, LayerHelper.Page) : _ratingView.Apply(0.4f, 0)).Forget();
    }

    private void RoomTaskOnCompleted(RoomTask task, bool reCompleted) => FollowUp(task, reCompleted).Forget();

    private async Task FollowUp(RoomTask task, bool reCompleted)
    {
        RoomTaskCompletionStarted.Raise(task, reCompleted);
        IsTaskCompletionInProgress = true;
        BlockerManager.Show(LayerHelper.MessageBox);
        try
        {
            await PayAndShow(task, reCompleted);
        }
        finally
        {
            IsTaskCompletionInProgress = false;
            if (Game.IsRunning)
                BlockerManager.Hide();
        }
        if (!reCompleted)
            RoomTaskCompletionFinished.Raise();
        if (!ConstantsConfig.IsDefaultFlow)
            OpenMainPage();
    }

    private async Task PayAndShow(RoomTask task, bool reCompleted)
    {
        var room = task.Room;
        var drops = RoomRewards.PayReached(room, static (room, index, count, reward) => RewardApplied.RaiseEach(handler => handler(room, index, count, reward)));
        if (!_isOnScreen)
            return;
        CurrentRoom.RoomView?.LeanTowards(null);
        await ShowDueLevels();
        if (!_isOnScreen)
            return;
        if (reCompleted && room.IsCompleted())
            UpdateRating(task);
        if (!reCompleted)
        {
            await _tasksProgressView.UpdateProgress(room.CurrentProgress());
            await DoShowRoomBox(room, drops);
            if (room.IsCompleted())
                return;
        }

        if (ConstantsConfig.IsDefaultFlow && IsScrollingOnTaskComplete && _isOnScreen)
            await ShowOpenWork();
        if (reCompleted || !RateUsDataManager.IsShowAvailable())
            return;
        BlockerManager.Hide();
        await RateUsDataManager.ShowRateUsPopup();
    }

    private static async Task ShowDueLevels()
    {
        if (MainTopBar.Get(Currency.Likes) is { IsAnimationPlaying: true } likes)
            await Wait.Until(() => !likes.IsAnimationPlaying, Game.Running);
        if (!LevelManager.IsUpdateRequired)
            return;
        BlockerManager.Hide();
        await LevelManager.ShowLevelUp();
        // A hasty tap before the new level may have asked for a popup, which the player could not close behind the blocker.
        await Wait.Until(static () => BasePopup.IsStackEmpty, Game.Running);
        BlockerManager.Show();
    }

    /// <summary>
    /// Opens the room's box. The task ends when the box's popup is open or cannot come. When it has closed, a completed room leads home.
    /// </summary>
    private async Task DoShowRoomBox(Room room, List<RoomBoxDrop> drops)
    {
        if (!ConstantsConfig.IsDefaultFlow)
            return;
        if (drops.Count == 0)
        {
            LeaveIfCompleted();
            return;
        }
        _confetti.Play();
        await Wait.Seconds(0.25, Game.Running);
        var isAnswered = false;
        var param = new LootBoxPopup.LootBoxPopupParam { Drop = drops, RewardBoxStartPosition = _tasksProgressView.RoomRewardPosition };
        param.Opened = () => isAnswered = true;
        param.Closed = param.Rejected = param.Dropped = () =>
        {
            isAnswered = true;
            LeaveIfCompleted();
        };
        BasePopup.Open<LootBoxPopup>(param);
        await Wait.Seconds(0.15, Game.Running);
        await _tasksProgressView.DoHide();
        await Wait.Until(() => isAnswered, Game.Running);

        void LeaveIfCompleted()
        {
            if (room.IsCompleted())
                OpenMainPage();
        }
    }
}
