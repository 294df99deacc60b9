/*
 * Opens the settings after closing the message boxes, unless the button is hidden or a popup is
 * open.
 */
namespace Lumora;

public sealed class TopBarSettingButton : TopBarBaseButton
{
    protected override void ClickAction()
    {
        if (IsShown && BasePopup.IsStackEmpty)
            BaseMessageBox.CloseAll(static () => BasePopup.Open<SettingsPopup>());
    }
}
