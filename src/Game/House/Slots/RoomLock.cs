namespace Lumora.House;

/// <summary>The veil over a room that cannot be seen yet, and a padlock for each of its parts.</summary>
public sealed class RoomLock : Component
{
    private const float FadeTime = 0.3f;

    [Stored] private SceneObject _container = null!;
    [Stored] private Image _fade = null!;
    [Stored] private List<RoomLockElement> _elements = [];

    /// <summary>Hides the padlocks. The veil stays.</summary>
    public void HideLock() => _elements.ForEach(static padlock => padlock.Object.SetActive(false));
    public void Hide() => _container.SetActive(false);
    public Task DoHide() => Task.WhenAll(DoHideLocks(), _fade.DOFade(0, FadeTime).Ended(Alive));
    public Task DoHideLocks() => Task.WhenAll(_elements.Select(static padlock => padlock.DoHide()));

    public void LoopLockAnimation(int part) => _elements[part].StartLoopLockAnimation();
    public void StopLoop(int part) => _elements[part].StopLoopLockAnimation();
    public void StopLoop() => _elements.ForEach(static padlock => padlock.StopLoopLockAnimation());

    /// <summary>Keeps the veil until the room behind it is drawn, then fades it out.</summary>
    public async Task Unveil(Task drawn)
    {
        _container.SetActive(true);
        await drawn.WaitAsync(Alive);
        await _fade.DOFade(0, 2 * FadeTime).Ended(Alive);
        Hide();
    }
}
