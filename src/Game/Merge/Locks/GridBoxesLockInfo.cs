using System.Globalization;
using Lumora.House;
using Lumora.Localization;

namespace Lumora.Merge;

/// <summary>The speech bubble that says which room opens a locked area of the board. The next touch anywhere closes it.</summary>
public sealed class GridBoxesLockInfo : Component
{
    [Stored] private Text _labelInfo = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    public bool IsHidingInProgress { get; private set; }

    public void SetRoom(Room room)
    {
        // German keeps the capital letter of a noun in the middle of a sentence.
        var name = TextLocalization.Language == SystemLanguage.German_de ? room.Name() : room.Name().ToLower(CultureInfo.InvariantCulture);
        _labelInfo.Value = TextLocalization.GetTranslations("GridBoxesInfo/LockInfo", name);
    }

    public Task DoShow()
    {
        if (IsHidingInProgress || Object.ActiveSelf)
            return Task.CompletedTask;
        InputManager.Down += OnTouch;
        Object.SetActive(true);
        _animation.Hide();
        return _animation.DoShow(0);
    }

    public async Task DoHide()
    {
        IsHidingInProgress = true;
        InputManager.Down -= OnTouch;
        await _animation.DoHide(0);
        if (IsHidingInProgress && !IsDestroyed)
            Hide();
    }

    public void Hide()
    {
        IsHidingInProgress = false;
        InputManager.Down -= OnTouch;
        Object.SetActive(false);
    }

    protected override void OnDestroy() => InputManager.Down -= OnTouch;

    private void OnTouch(RawInputData touch) => DoHide().Forget();
}
