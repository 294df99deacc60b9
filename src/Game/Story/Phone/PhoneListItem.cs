using System.Globalization;

namespace Lumora.Story;

/// <summary>The row of a person whom the player knows: the person's stories as cards, and a bubble about the selected one.</summary>
public sealed partial class PhoneListItem : BasePhoneListItem
{
    private const int FewestCards = 4;

    [Stored] private Image _avatar = null!;
    [Stored] private Image[] _personColoredImages = [];
    [Stored] private PersonNameLabel _labelName = null!;
    [Stored] private SceneObject _counter = null!;
    [Stored] private Text _completedCounter = null!;
    [Stored] private EpisodeListView _listView = null!;
    /// <summary>The sign in the bubble that the person has more stories to tell.</summary>
    [Stored] private SceneObject _typingDots = null!;
    /// <summary>The sign in the bubble that the person has told all stories.</summary>
    [Stored] private SceneObject _hearts = null!;

    private EpisodeListElementAdapter? _nextAdapter;
    private EpisodeConfig? _nextStory;

    /// <summary>The story card that shines because it was selected last, in whichever row of the contact list.</summary>
    public static EpisodeListElementAdapter? StaticSelectedItem { get; private set; }
    /// <summary>Whether a lesson may still guide the player on the phone, because nothing was bought since it opened.</summary>
    public static bool IsTutorialNecessary { get; private set; }

    public bool IsFirst { get; set; }
    public EpisodeListView EpisodesList => _listView;
    public EpisodeListElementAdapter? SelectedItem { get; private set; }

    public void SetSelected(EpisodeListElementAdapter card)
    {
        if (card != StaticSelectedItem)
            MoveShineTo(card);
        if (card != SelectedItem)
        {
            SelectedItem?.LoadedOnce -= OnSelectedItemLoaded;
            SelectedItem?.IsSelected = false;
            SelectedItem = card;
            card.IsSelected = true;
            _listView.DoUpdatePositions();
        }

        if (card.Element is { } element)
        {
            ShowInfo(element);
            return;
        }
        HideInfo();
        card.LoadedOnce -= OnSelectedItemLoaded;
        card.LoadedOnce += OnSelectedItemLoaded;
    }

    public override void OnReleased()
    {
        if (StaticSelectedItem == SelectedItem)
            StaticSelectedItem = null;
        (SelectedItem, _nextAdapter, RunEpisodeActionOnce) = (null, null, null);
        _listView.Clear();
    }

    protected override void OnWake() => _buttonGo.Click += OnButtonGoClick;

    protected override void SetupView()
    {
        IsTutorialNecessary = true;
        HideInfo();
        var config = Person.Config()!;
        _avatar.Sprite = config.Avatar;
        _avatar.SetNativeSize();
        foreach (var image in _personColoredImages)
            image.Color = config.ChatMessageColor;
        _labelName.SetPerson(config);

        var episodes = config.Episodes;
        _completedCounter.Value = string.Create(CultureInfo.InvariantCulture, $"{episodes.Count(static episode => episode.IsFinishedOnce)}/{episodes.Count}");
        _counter.SetActive(episodes.Count > 0);
        _nextStory = Person.FindNextStory();
        var isAllTold = _nextStory == null && episodes.Count > 0;
        _typingDots.SetActive(!isAllTold);
        _hearts.SetActive(isAllTold);
        foreach (var episode in episodes)
        {
            // A story above the player's level stands behind a card that names the level.
            var isNext = episode == _nextStory;
            var isOutOfReach = isNext && !episode.IsLevelReached;
            AddCard(episode, isNext, isOutOfReach);
            if (isOutOfReach)
                AddCard(episode);
        }
        for (var i = episodes.Count; i < FewestCards; i++)
            AddCard(EpisodeStorage.DefaultEpisode);
        ShowNextStory();
    }

    private static void MoveShineTo(EpisodeListElementAdapter card)
    {
        StaticSelectedItem?.SwitchShine(false);
        StaticSelectedItem = card;
        card.SwitchShine(true);
    }

    private void AddCard(EpisodeConfig episode, bool isNext = false, bool isNotEnoughFollowers = false)
    {
        if (_listView.Count > 0)
            _listView.Add<EpisodeListElementSeparator>();
        var card = Recycler.Get<EpisodeListElementAdapter>()!;
        card.Init(episode, isNext, isNotEnoughFollowers);
        card.Click += OnCardClick;
        _listView.Add(card);
        if (isNext)
            _nextAdapter = card;
    }

    private void OnCardClick(EpisodeListElementAdapter card)
    {
        var isSelected = card == SelectedItem;
        SetSelected(card);
        // The card has nothing more to tell, so the tap points at the button.
        if (isSelected)
            _buttonGo.StartPunch(0);
    }

    private void ShowNextStory()
    {
        if (_nextAdapter == null)
            return;
        SetSelected(_nextAdapter);
        _listView.Center(_nextAdapter);
    }

    private void OnSelectedItemLoaded()
    {
        ShowInfo(SelectedItem!.Element!);
        if (IsFirst)
            MoveShineTo(SelectedItem);
    }
}
