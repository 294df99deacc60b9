namespace Lumora.Meta;

/// <summary>The goods of a letter and its claim button in one row. Many goods of both kinds scroll beside the button.</summary>
public sealed class MailRewardsBlock : Element
{
    [Stored] private HorizontalLayout _layout = null!;
    [Stored] private HorizontalListView _listView = null!;
    /// <summary>The part of the row that holds the scrolling list of goods, with its soft edges.</summary>
    [Stored] private ListElement _listViewContainer = null!;
    /// <summary>The part of the row that holds the claim button.</summary>
    [Stored] private ListElement _claimButtonContainer = null!;
    [Stored] private int _maxRewards;

    public void Init(MailPopup.Data letter)
    {
        var (tokens, currencies) = (letter.TokenRewards, letter.CurrencyRewards);
        var scrolls = tokens.Length > 0 && currencies.Length > 0 && tokens.Length + currencies.Length > _maxRewards;
        _listViewContainer.Object.SetActive(scrolls);
        foreach (var token in tokens)
            Add(view => view.Init(token));
        foreach (var currency in currencies)
            Add(view => view.Init(currency));
        if (scrolls)
            _layout.Add(_listViewContainer);
        _layout.Add(_claimButtonContainer);

        void Add(Action<MailRewardView> fill)
        {
            var view = Recycler.Get<MailRewardView>()!;
            fill(view);
            if (scrolls)
                _listView.Add(view);
            else
                _layout.Add(view);
        }
    }

    public void Dispose()
    {
        _layout.Elements.Remove(_listViewContainer);
        _layout.Elements.Remove(_claimButtonContainer);
        _layout.Clear(release: true);
        _listView.Clear();
    }
}
