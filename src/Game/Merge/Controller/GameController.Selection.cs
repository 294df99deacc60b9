namespace Lumora.Merge;

// Presses and taps: the first tap on a token selects it, the second reaches its mechanic.
public sealed partial class GameController
{
    private TokenWrapper? _selectedToken;
    // Whether the selected holder has gone back to the pool. What is shown for it stays, such as the offer to undo a sale, but the next token in that
    // holder is not selected.
    private bool _isSelectedTokenGone;
    private int _sameTokenSelectedCounter;
    private bool _isClickEnabled = true;

    /// <summary>
    /// The selected token, or null. Setting the token that is selected already raises no event, but counts as the second tap that uses the token.
    /// </summary>
    public TokenWrapper? SelectedToken
    {
        get => _isSelectedTokenGone || _selectedToken == null ? null : _selectedToken;
        set
        {
            if (value == _selectedToken && !_isSelectedTokenGone)
            {
                _sameTokenSelectedCounter++;
                return;
            }
            SelectedToken?.Deselect();
            (_selectedToken, _isSelectedTokenGone, _sameTokenSelectedCounter) = (value, false, 0);
            SelectedToken?.Select();
            _infoPanel.SetSelected(SelectedToken);
            SelectEventSender.Invoke(new(SelectedToken!));
        }
    }

    /// <summary>Switches taps on or off for lessons. A press selects a token all the same.</summary>
    public void SetClickEnabled(bool isEnabled) => _isClickEnabled = isEnabled;

    private void OnTokenDown(TokenWrapper holder)
    {
        SelectedToken = holder;
        HapticType.LightImpact.Vibrate();
    }

    private void OnTokenClick(TokenWrapper holder)
    {
        if (!_isClickEnabled || holder.IsDisabled)
            return;
        Sounds.Merge.m_obj_click.PlaySound();
        if (_sameTokenSelectedCounter > 0)
            ClickEventSender.Invoke(new(holder));
    }

    private void OnDropElementClicked()
    {
        Sounds.Merge.m_click_empty.PlaySound();
        SelectedToken = null;
    }

    private void OnTokenReleased(TokenWrapper holder) => _isSelectedTokenGone |= holder == _selectedToken;
}
