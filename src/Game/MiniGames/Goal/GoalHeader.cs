/*
 * Shows, hides and relabels the header; a localized key is translated first and then takes the
 * same path as plain text.
 */
using Lumora.Localization;

namespace Lumora.MiniGames;

/// <summary>The header of a game, which names the current task.</summary>
public sealed class GoalHeader : Element
{
    [Stored] private Text _label = null!;
    [Stored] private Transform _changeContainer = null!;
    [Stored] private BaseUiAnimation _animation = null!;

    public void Hide() => _animation.Hide();
    public Task DoShow() => _animation.DoShow(0);
    public Task DoHide() => _animation.DoHide(0);

    public void ChangeLabel(string label, bool animated)
    {
        // The text is set before the animation starts, so the movement already carries the new
        // label.
        _label.Value = label;
        if (animated)
            _changeContainer.Change();
    }

    public void SetLocalizedLabel(string key, bool animated) => ChangeLabel(TextLocalization.GetTranslations(key), animated);
}
