namespace Velmoran.UI;

/// <summary>Several pages of content behind a row of tabs. One is open at a time.</summary>
public class TabView : Element
{
    public List<Tab> Tabs = [];

    private Tab? _openedTab;
    /// <summary>The tab that was asked for last during a transition. It opens afterwards.</summary>
    private Tab? _nextTab;
    private bool _isTransition;
    private readonly HashSet<Tab> _heard = [];

    /// <summary>Prepares the tabs and opens one. May be called at every opening of the screen: the open tab stays, if it is still listed.</summary>
    public void Init()
    {
        // The screen may have closed in the middle of a transition, whose end then never came.
        (_isTransition, _nextTab) = (false, null);
        foreach (var tab in Tabs)
        {
            tab.Init();
            if (_heard.Add(tab))
                tab.Click += () => Open(tab, false);
        }
        OnInit();
        if (_openedTab != null && !Tabs.Contains(_openedTab))
        {
            _openedTab.CloseInstantly();
            _openedTab = null;
        }
        if (Tabs.Count > 0)
            Open(_openedTab ?? Tabs[0], true);
    }

    /// <param name="isForced">Whether the tab opens without animations. A running transition comes to its end first in any case.</param>
    public void Open(Tab tab, bool isForced)
    {
        if (_isTransition)
        {
            _nextTab = tab;
            return;
        }
        if (isForced)
        {
            OpenInstantly(tab);
            return;
        }
        if (_openedTab is not { } previous || previous == tab)
            return;

        _isTransition = true;
        previous.Close(tab, () =>
        {
            // Another tab was shown without a transition meanwhile.
            if (_openedTab != previous)
            {
                EndTransition();
                return;
            }
            _openedTab = tab;
            tab.Open(previous, EndTransition);
        });
    }

    /// <summary>Shows a tab at once, even in the middle of a transition.</summary>
    /// <param name="updateIfSelected">Whether to open the tab anew when it is the open one already.</param>
    public void Show(int tabIndex, bool updateIfSelected)
    {
        var tab = Tabs[tabIndex];
        if (tab != _openedTab)
            OpenInstantly(tab);
        else if (updateIfSelected)
            tab.OpenInstantly();
    }

    public void SetActive(bool isActive)
    {
        foreach (var tab in Tabs)
            tab.Content.Object.SetActive(isActive && tab == _openedTab);
        Object.SetActive(isActive);
    }

    protected virtual void OnInit() { }

    private void OpenInstantly(Tab tab)
    {
        _openedTab?.CloseInstantly();
        _openedTab = tab;
        tab.OpenInstantly();
    }

    private void EndTransition()
    {
        _isTransition = false;
        if (_nextTab is not { } next)
            return;
        _nextTab = null;
        Open(next, false);
    }
}
