namespace Lumora.Meta;

/// <summary>The tabs of one half of the album. They exist only while that half is selected.</summary>
public abstract class BaseCollectionTab : Component
{
    private const float ButtonZ = -0.1f, ButtonSpace = 0.15f;
    private const float FadeTime = 0.2f, ButtonsScrollTime = 0.5f;

    /// <summary>A scrolling list, for more tabs than there is room for. Without it the tabs stand side by side in their container.</summary>
    [Stored] private ScrollableHorizontalListView? _buttonsListView;
    [Stored] private Transform _buttonsContainer = null!, _containersContainer = null!;
    [Stored] private AnimationsSet _animations = null!;

    private readonly List<TabButton> _buttons = [];
    private TabButton? _selectedButton;

    public IReadOnlyList<TabButton> Buttons => _buttons;

    protected ScrollableHorizontalListView? ButtonsListView => _buttonsListView;

    public void SetActive(bool value, bool withFade)
    {
        if (value)
        {
            _selectedButton = null;
            // The pages must be visible before their tabs fill them, because they load cards when these are seen.
            Object.SetActive(true);
            Init(withFade);
            return;
        }
        Clear();
        Object.SetActive(false);
    }

    /// <summary>Fades in the tabs, which stay hidden while the album opens.</summary>
    public Task DoShow() => _animations.DoShow(0);

    /// <summary>Turns to the first tab that still has rewards, if there is one.</summary>
    public async Task ShowNextTab()
    {
        // The selected tab has just reported that it has no more rewards.
        var next = _buttons.Find(button => button != _selectedButton && button.NotificationValue > 0);
        if (next == null || _selectedButton is not { } last)
            return;
        var use = last.Alive;
        await last.TabContainer.FadeGroup.Fade(0, FadeTime, FadeElements.All).Ended(use);
        if (_buttonsListView != null)
            await _buttonsListView.DoShow(_buttons.IndexOf(next), ListView.AnchorPosition.Center, ButtonsScrollTime, Eases.InOutSine).WaitAsync(use);
        // The player may have chosen another tab meanwhile.
        if (_selectedButton == last)
            OnButtonClicked(next);
    }

    /// <summary>The selected tab if it has rewards, and otherwise the first one that has.</summary>
    /// <param name="ignoreCurrent">Whether to return null while the selected tab has rewards.</param>
    public TabButton? GetButtonWithNotification(bool ignoreCurrent)
    {
        if (_selectedButton is { NotificationValue: > 0 } current)
            return ignoreCurrent ? null : current;
        return _buttons.Find(static button => button.NotificationValue > 0);
    }

    public void Clear()
    {
        _buttonsListView?.Items.Clear();
        foreach (var button in _buttons)
        {
            button.Clicked -= OnButtonClicked;
            UIPool.Release(button);
        }
        _buttons.Clear();
        _animations.Clear();
        _selectedButton = null;
    }

    /// <summary>Makes the tabs. Implementations end with a call of <see cref="PlaceButtons"/>.</summary>
    protected abstract void Init(bool withFade);

    protected void PlaceButtons(bool withFade)
    {
        if (_buttonsListView == null)
            RecalculateButtonsPositions();
        if (withFade)
            _animations.Show();
        else
            _animations.Hide();
    }

    protected T AddButton<T>() where T : TabButton
    {
        var button = UIPool.Get<T>(typeof(T).Name)!;
        if (_buttonsListView != null)
            _buttonsListView.Add(button);
        else
            button.Object.SetupToParent(_buttonsContainer.Object);
        button.Transform.SetLocalPositionZ(ButtonZ);
        button.Clicked += OnButtonClicked;
        _animations.Add(button.Animation);
        _buttons.Add(button);
        return button;
    }

    protected CollectionTabContainer CreateTabContainer()
    {
        var container = UIPool.Get<CollectionTabContainer>(nameof(CollectionTabContainer))!;
        container.Object.SetupToParent(_containersContainer.Object);
        return container;
    }

    private void OnButtonClicked(TabButton button)
    {
        if (button == _selectedButton)
            return;
        _selectedButton?.SwitchState(isSelected: false, withAnimation: true).Forget();
        _selectedButton = button;
        button.SwitchState(isSelected: true, withAnimation: true).Forget();
    }

    private void RecalculateButtonsPositions()
    {
        var x = 0f;
        foreach (var button in _buttons)
        {
            button.SetLocalPositionXY(x, 0);
            x += button.Width + ButtonSpace;
        }
    }
}
