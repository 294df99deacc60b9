using Lumora.Data;

namespace Lumora.House;

/// <summary>
/// Three cards to choose from. The page that owns the panel fills and shows it, acts on its events, which name the card and its index, and highlights
/// the card.
/// </summary>
public class ThreeOptionsPanel : Element
{
    public sealed class ThreeOptionsPanelData(OptionElementData data1, OptionElementData data2, OptionElementData data3)
    {
        public OptionElementData[] Datas { get; } = [data1, data2, data3];
    }

    /// <summary>The seconds from one card's start to the next one's.</summary>
    private const float Stagger = 0.05f;

    [Stored] private List<OptionElement> _options = [];
    /// <summary>The cards that replace the usual ones in the flows with missions.</summary>
    [Stored] private List<OptionElement> _linearOptions = [];
    [Stored] private SoundClip? _openSound;
    [Stored] private SceneObject _defaultOptionsContainer = null!, _linearOptionsContainer = null!;

    private OptionElement? _selectedItem;

    /// <summary>Raised when the player taps a card to try its option.</summary>
    public event Action<OptionElement, int>? Preview;
    /// <summary>
    /// Raised when the player takes an option: for its price, at a discount, because it is owned already, for a video, or for nothing. It is raised
    /// only while <see cref="IsShowed"/>.
    /// </summary>
    public event Action<OptionElement, int>? Buy, BuyWithDiscount, Select, Ad, Free;

    public bool IsShowed { get; set; }
    public IReadOnlyList<OptionElement> OptionButtons => ConstantsConfig.IsDefaultFlow ? _options : _linearOptions;

    public OptionElement? SelectedItem
    {
        get => _selectedItem;
        set
        {
            if (value == _selectedItem)
                return;
            _selectedItem?.DoHighlight(false).Forget();
            value?.DoHighlight(true).Forget();
            OnItemSelected(value);
            _selectedItem = value;
            value?.Data.IsCurrent = true;
        }
    }

    public void Fill(ThreeOptionsPanelData data)
    {
        ShowCardsOfFlow();
        _selectedItem = null;
        foreach (var (card, option) in OptionButtons.Zip(data.Datas))
        {
            card.SetData(option);
            if (option.IsCurrent)
                _selectedItem = card;
        }
    }

    public void Highlight(OptionElement itemView) => SelectedItem = itemView;

    public virtual async Task DoShow()
    {
        _openSound.PlaySound();
        await Task.WhenAll(OptionButtons.Select(static (card, i) => card.DoShow(i * Stagger)));
        IsShowed = true;
    }

    public virtual async Task DoHide()
    {
        IsShowed = false;
        await Task.WhenAll(OptionButtons.Reverse().Select(static (card, i) => card.DoHide((i + 1) * Stagger)));
        _selectedItem = null;
    }

    public virtual void Hide()
    {
        ShowCardsOfFlow();
        foreach (var card in OptionButtons)
            card.Hide();
        (_selectedItem, IsShowed) = (null, false);
    }

    protected override void OnWake()
    {
        foreach (var (index, option) in _options.Index().Concat(_linearOptions.Index()))
        {
            option.PreviewClick += card => OnPreview(card, index);
            option.BuyClick += card => Relay(Buy, card, index);
            option.BuyWithDiscountClick += card => Relay(BuyWithDiscount, card, index);
            option.SelectClick += card => Relay(Select, card, index);
            option.AdClick += card => Relay(Ad, card, index);
            option.FreeClick += card => Relay(Free, card, index);
        }
    }

    protected virtual void OnItemSelected(OptionElement? current) { }

    /// <summary>
    /// Shows the cards of the present flow. It is called again at each opening, because the remote configuration may change the flow after the pages
    /// were made.
    /// </summary>
    private void ShowCardsOfFlow()
    {
        _defaultOptionsContainer.SetActive(ConstantsConfig.IsDefaultFlow);
        _linearOptionsContainer.SetActive(!ConstantsConfig.IsDefaultFlow);
    }

    private void OnPreview(OptionElement card, int index)
    {
        if (ConstantsConfig.IsDefaultFlow && card != _options[^1])
            _options[^1].StopVfx();
        Preview.Raise(card, index);
    }

    private void Relay(Action<OptionElement, int>? handlers, OptionElement card, int index)
    {
        if (IsShowed)
            handlers.Raise(card, index);
    }
}
