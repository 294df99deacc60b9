namespace Lumora;

/// <summary>
/// All buttons of the main page that come and go. What matters now stands in the lamp at the lower left, the others in one column above
/// "Play", which folds when they are many. Whoever brings them decides only which there are.
/// </summary>
public sealed partial class HomeColumn : SafeAreaFit
{
    private sealed class Entry(Type kind, Element owner, HomeRank rank)
    {
        public readonly Type Kind = kind;
        public readonly Element Owner = owner;
        public readonly HomeRank Rank = rank;
        /// <summary>None while it is on its way.</summary>
        public ListElement? Button;
        public bool IsLeaving;
        /// <summary>It stands somewhere already, and moves from there.</summary>
        public bool IsPlaced;
        /// <summary>Not folded away.</summary>
        public bool IsShown = true;
        public Tween? Move;

        public bool HasNews => Badges.Any(static badge => badge.CurrentValue > 0);

        private IEnumerable<ItemNotificationView> Badges => Button == null ? [] : Button.AllBelow<ItemNotificationView>(true);

        /// <summary>They hide while their object is switched off.</summary>
        public void RenewBadges()
        {
            foreach (var badge in Badges)
                badge.SetValue((int)badge.CurrentValue);
        }
    }

    [Stored] private CameraAnchor _anchor = null!;
    [Stored] private Transform _cells = null!;

    /// <summary>From the thumb upwards. Each has its place from the moment at which it was asked for.</summary>
    private readonly List<Entry> _entries = [];

    public IEnumerable<ListElement> Buttons => _entries.Select(static entry => entry.Button).OfType<ListElement>();

    /// <summary>Below the upper bars, or above "Play".</summary>
    public void SetAlignment(AlignmentVertical alignment) =>
        _anchor.Anchor = alignment == AlignmentVertical.Top ? Anchor.UpperRight : Anchor.LowerRight;

    /// <summary>When all have been asked for that there are. What begins later joins at the end.</summary>
    public void Open()
    {
        Fold(animated: false);
        var order = _entries.OrderBy(static entry => entry.Rank.Place).ThenBy(static entry => entry.Rank.End).ToArray();
        _entries.Clear();
        _entries.AddRange(order);
        _lit = null;
        Arrange(animated: false);
        StopListening();
        BasePopup.OpenStart += OnChosen;
        BaseMessageBox.OpenStart += OnChosen;
    }

    /// <summary>The recycler knows the button by the name of its class. It stands once, and goes back when it is no longer wanted.</summary>
    /// <param name="isWanted">Asked when the button has come.</param>
    /// <param name="bind">Also fetches what the button shows.</param>
    public async Task Add<T>(Element owner, HomeRank rank, Func<bool> isWanted, Func<T, Task> bind) where T : ListElement, IHomeButton
    {
        if (Find<T>() != null)
            return;
        var entry = new Entry(typeof(T), owner, rank);
        _entries.Add(entry);
        Arrange(animated: true);
        T? button = null;
        try
        {
            button = await AddressableRecycler.Get<T>(typeof(T).Name);
            if (button != null && _entries.Contains(entry))
                await bind(button);
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            Log.Error($"[HomeColumn] {typeof(T).Name} cannot come: {e.Message}");
            _entries.Remove(entry);
        }
        if (button == null || !_entries.Contains(entry) || !isWanted())
        {
            AddressableRecycler.Release(button);
            _entries.Remove(entry);
            Arrange(animated: true);
            return;
        }
        entry.Button = button;
        button.Hide();
        Arrange(animated: true);
        await button.DoShow();
    }

    public async Task Remove<T>(bool animated) where T : ListElement, IHomeButton
    {
        if (Find<T>() is not { } entry)
            return;
        entry.IsLeaving = true;
        if (animated && entry.Button is T button)
            await button.DoHide().WaitAsync(button.Alive);
        if (!_entries.Remove(entry))
            return;
        GiveBack(entry);
        Arrange(animated: true);
    }

    /// <summary>Also what is still on its way.</summary>
    public void Clear(Element owner)
    {
        foreach (var entry in _entries.Where(entry => entry.Owner == owner).ToArray())
        {
            _entries.Remove(entry);
            GiveBack(entry);
        }
        if (_entries.Count == 0)
            Close();
    }

    /// <summary>Brings it to the lowest cell, where the hand of a lesson finds it. Nothing when it is not here.</summary>
    public T? BringToHand<T>() where T : ListElement, IHomeButton
    {
        if (Find<T>() is not { Button: T button } entry)
            return null;
        if (entry != _lit)
        {
            _entries.Remove(entry);
            _entries.Insert(0, entry);
            Arrange(animated: false);
        }
        return button;
    }

    protected override void Fit(Rect area) => Arrange(animated: false);

    protected override void OnDestroy() => StopListening();

    private Entry? Find<T>() => _entries.Find(static entry => entry.Kind == typeof(T) && !entry.IsLeaving);

    private void Close()
    {
        StopListening();
        Fold(animated: false);
        _lit = null;
        ShowLamp(false, animated: false);
        Act.Relax();
    }

    private void StopListening()
    {
        BasePopup.OpenStart -= OnChosen;
        BaseMessageBox.OpenStart -= OnChosen;
        InputManager.Down -= OnDown;
    }

    private void GiveBack(Entry entry)
    {
        entry.Move?.Kill();
        if (entry.Button is not { } button)
            return;
        button.Object.SetActive(true);
        button.Transform.SetLocalScaleXY(1);
        foreach (var foot in button.AllBelow<ColumnFoot>(true))
            foot.SetInLamp(false);
        AddressableRecycler.Release(button);
    }
}
