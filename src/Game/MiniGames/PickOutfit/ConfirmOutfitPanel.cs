/*
 * Drives two buttons as a pair and forwards each one's click as an event of its own. IsShowed
 * describes the pair as a whole, not either button.
 */
namespace Lumora.MiniGames;

/// <summary>The buttons at the end of the outfit game: one keeps what Nola wears, the other starts over.</summary>
public sealed class ConfirmOutfitPanel : Component
{
    [Stored] private ConfirmOutfitItem _confirm = null!, _reset = null!;

    public event Action? Confirm, Reset, Shown;

    public ConfirmOutfitItem ConfirmItem => _confirm;
    public ConfirmOutfitItem ResetItem => _reset;
    public bool IsShowed { get; private set; }

    public async Task DoShow()
    {
        await Task.WhenAll(_confirm.DoShow(0), _reset.DoShow(0));
        // Set before Shown is raised, so listeners already find it true.
        IsShowed = true;
        Shown.Raise();
    }

    public Task DoHide()
    {
        // Cleared first, so the panel counts as hidden while its buttons are still leaving.
        IsShowed = false;
        return Task.WhenAll(_confirm.DoHide(0), _reset.DoHide(0));
    }

    public void Hide()
    {
        _confirm.Hide();
        _reset.Hide();
        IsShowed = false;
    }

    protected override void OnWake()
    {
        _confirm.Click += () => Confirm.Raise();
        _reset.Click += () => Reset.Raise();
    }
}
