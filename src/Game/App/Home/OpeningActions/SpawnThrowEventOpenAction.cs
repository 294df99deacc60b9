using Lumora.Events;

namespace Lumora;

/// <summary>Begins the basketball event, or ends it. Those behind it wait for the next opening only if its popup has really come.</summary>
public sealed class SpawnThrowEventOpenAction : IMainPageOpeningAction
{
    private bool _hasOpened;

    public bool IsActive => SpawnThrowEventManager.ShowStartPopup || SpawnThrowEventManager.ShowEndPopup;
    public bool PreventOther => _hasOpened;

    public Task Perform()
    {
        _hasOpened = false;
        return SpawnThrowEventManager.ShowPopup(() => _hasOpened = true);
    }
}
