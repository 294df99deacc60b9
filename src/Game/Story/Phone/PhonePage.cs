using Lumora.Tutorials;

namespace Lumora.Story;

/// <summary>The page with Nola's phone, where her contacts are listed.</summary>
public sealed class PhonePage : Page
{
    /// <summary>The number of rows for unknown persons at the end of the contact list.</summary>
    private const int Placeholders = 2;

    [Stored] private PhoneListView _listView = null!;
    [Stored] private HomeButton _homeButton = null!;

    private readonly List<BasePhoneListItem> _items = [];

    public static bool IsTutorialNecessary => PhoneListItem.IsTutorialNecessary && !TutorialController.IsRunning;

    public PhoneListView ListView => _listView;
    public HomeButton HomeButton => _homeButton;
    /// <summary>The rows of those whom the player knows.</summary>
    public List<PhoneListItem> PersonItems => [.. _items.OfType<PhoneListItem>()];

    public BasePhoneListItem? FindViewByPerson(Person person) => _items.Find(item => item.Person == person);

    protected override void OnCreate()
    {
        base.OnCreate();
        _homeButton.Click += static () => TransitionManager.OpenPage<MainPage>();
    }

    protected override void OnOpenStart(ViewParam? param)
    {
        base.OnOpenStart(param);
        // The outfit of the episode that ended here has brought some likes.
        MainTopBar.CatchUp(Currency.Likes, CurrencyBarUpdateType.ApplyInstantly);
        // Whoever was announced as a new contact has been seen now.
        NarrativeDataManager.SetUnlockedPerson(Person.Unknown);
        var configs = PersonManager.Persons.Where(static person => person != Person.Unknown).Select(static person => person.Config()!).ToList();
        configs.ForEach(static config => config.RecalculateSortingOrder());
        foreach (var config in configs.OrderBy(static config => config.SortingOrder))
            AddRow(config.Person);
        for (var i = 0; i < Placeholders; i++)
            AddRow(Person.Unknown);
        _homeButton.SubscribeNotifications(ItemNotificationManager.HomeFromChat);
    }

    protected override void OnCloseStart()
    {
        _homeButton.UnsubscribeNotifications();
        base.OnCloseStart();
    }

    protected override void OnCloseComplete()
    {
        _listView.Clear();
        _listView.CanScroll = true;
        _items.Clear();
        base.OnCloseComplete();
    }

    protected override Task DoShow(View? previousView) => Task.WhenAll(
        base.DoShow(previousView),
        MainTopBar.Instance?.DoShow(LayerHelper.Page, showSettings: true, showShop: false, showOffer: false, Currency.Likes, Currency.Stars, Currency.Bucks, Currency.Gems)
            ?? Task.CompletedTask);

    private void AddRow(Person person)
    {
        var row = MessengerPool.Get<BasePhoneListItem>(person != Person.Unknown && person.IsUnlocked() ? nameof(PhoneListItem) : nameof(LockedPhoneListItem))!;
        if (row is PhoneListItem known)
            known.IsFirst = _items.Count == 0;
        row.SetPerson(person);
        _listView.Add(row.Adapter);
        _items.Add(row);
    }
}
