namespace Lumora;

/// <summary>Shows, hides and moves a counter or button of the top bar. <see cref="IsShown"/> changes before anything moves, and if calls overlap, the
/// last one decides.</summary>
internal sealed class TopBarPresence(Component owner, BaseUiAnimation animation, Action<bool> changed)
{
    private int _turn;
    /// <summary>Whether the object counts as shown but is not visible, because it waits for its delay or leaves its old layer.</summary>
    private bool _isAway;

    public bool IsShown { get; private set; } = true;

    public Task DoShow(int layer, float delay)
    {
        owner.Object.SetLayer(layer, withChildren: true);
        if (IsShown && !_isAway)
            return Task.CompletedTask;
        Set(true);
        return Take(delay, _ => Appear());
    }

    public Task DoHide(float delay)
    {
        if (!IsShown)
            return Task.CompletedTask;
        Set(false);
        return Take(delay, _ => animation.DoHide(0));
    }

    public void Hide()
    {
        _turn++;
        Set(false);
        animation.Hide();
    }

    /// <summary>Moves a shown object to another layer. A hidden one stays where it is, since showing it sets its layer.</summary>
    public Task ChangeLayer(int layer, float delay) =>
        !IsShown ? Task.CompletedTask
        : owner.Object.Layer == layer ? DoShow(layer, 0)
        : Take(delay, turn => Cross(layer, turn));

    private void Set(bool isShown)
    {
        IsShown = isShown;
        changed(isShown);
    }

    private Task Take(float delay, Func<int, Task> play)
    {
        var (turn, alive) = (++_turn, owner.Alive);
        _isAway = true;
        return Play().DoneWith(alive);

        async Task Play()
        {
            await Wait.Seconds(delay, alive);
            if (turn == _turn)
                await play(turn);
        }
    }

    private Task Appear()
    {
        _isAway = false;
        return animation.DoShow(0);
    }

    private async Task Cross(int layer, int turn)
    {
        // The popup that the object leaves no longer asks for this layer's camera.
        var (request, from) = (new object(), owner.Object.Layer);
        CameraManager.AddCameraRequest(request, from);
        await animation.DoHide(0);
        if (!Game.IsRunning)
            return;
        CameraManager.RemoveCameraRequest(request, from);
        if (turn == _turn)
            await DoShow(layer, 0);
    }
}
