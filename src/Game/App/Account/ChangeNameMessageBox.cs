using Lumora.Data;
using Lumora.Localization;
using Lumora.Merge;
using Lumora.Online;

namespace Lumora;

/// <summary>Asks for the name under which the player stands on leaderboards.</summary>
public sealed class ChangeNameMessageBox : MessageBox
{
    private const int ShortestName = 2;

    [Stored] private InputField _inputField = null!;
    [Stored] private BaseButton _okButton = null!;

    public InputField InputField => _inputField;
    public BaseButton OkButton => _okButton;

    protected override bool BlurPopup => true;

    protected override void OnCreate()
    {
        base.OnCreate();
        _okButton.Click += () => OnOkButtonClicked().Forget();
        _inputField.Entered += () => OnOkButtonClicked().Forget();
    }

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _inputField.Value = PlayerDataManager.Name is { Length: > 0 } name ? name : ProposeName();
    }

    protected override void OnOpenComplete()
    {
        base.OnOpenComplete();
        _inputField.Select();
    }

    protected override Task DoHide()
    {
        _inputField.IsActive = false;
        return base.DoHide();
    }

    private string ProposeName()
    {
        var name = $"{Texts.Popup.ChangeNamePopup.DefaultPlayerName}{Chance.Range(1000, 9999)}";
        return name[..Math.Min(name.Length, _inputField.MaxCharacters)];
    }

    private async Task OnOkButtonClicked()
    {
        if (ViewState != ViewState.Opened)
            return;
        var name = _inputField.Value.Trim();
        if (name.Length < ShortestName)
        {
            MergePopupLabelVFX.Show(Texts.Popup.ChangeName.InsufficientCharactersWarning, _okButton.Transform.Position, LayerHelper.MessageBox);
            _inputField.OnClick();
            return;
        }

        PlayerDataManager.Name = name;
        using (new BlockerScope(LayerHelper.MessageBox, true))
            await BackendManager.SendDisplayName().WaitAsync(Alive);
        Close();
    }
}
