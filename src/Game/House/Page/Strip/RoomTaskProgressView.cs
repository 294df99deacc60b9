using static Velmoran.UI.ListView;

namespace Lumora.House;

/// <summary>The strip on the room page, which shows how far the room is and what it pays on the way.</summary>
public sealed class RoomTaskProgressView : Element
{
    /// <summary>The width of the bar for each reward, in units.</summary>
    private const float ItemWidth = 3.65f;
    /// <summary>The width of the screen that the strip is scaled to fill, in units.</summary>
    private const float Span = 12.8f;
    /// <summary>The scale at which four rewards fill the strip. With more rewards it scrolls instead of shrinking further.</summary>
    private const float SmallestScale = Span / (4 * ItemWidth);
    private const float LargestScale = 1.2f;
    /// <summary>How far the bar stands to the left, because the last reward hangs over its end.</summary>
    private const float Overhang = 0.3f;

    [Stored] private RoomTaskProgressBar _progressBar = null!;
    [Stored] private BaseUiAnimation _animation = null!;
    [Stored] private RoomTaskProgressListView _listView = null!;

    public IEnumerable<RoomTaskProgressListItem> Items => _listView.Items.Cast<RoomTaskProgressListItem>();
    public float Value => _progressBar.Value;
    public Vector3 RoomRewardPosition => Items.FirstOrDefault(static item => item.Reward is RoomReward)?.IconPosition ?? Position;

    public Task Show(Room room, IReadOnlyList<BaseReward> rewards)
    {
        Object.SetActive(true);
        _listView.Clear();
        var width = rewards.Count * ItemWidth;
        LayOut(width);
        var reached = 0f;
        foreach (var reward in rewards)
        {
            var item = UIPool.Get<RoomTaskProgressListItem>("RoomTaskProgressListItem")!;
            item.Init(room, reward, width * (reward.Progress - reached));
            _listView.Add(item);
            reached = reward.Progress;
        }
        _listView.Show(Items.Count(static item => item.IsCompleted), AnchorPosition.StartListArea);
        _progressBar.SetValue(room.CurrentProgress(), animated: false);
        return _animation.DoShow(0);
    }

    /// <summary>Plays the payment of the rewards that the bar has already passed.</summary>
    public async Task ApplyOnShow(float progress)
    {
        foreach (var (index, item) in OpenItems().Where(open => open.Item.Reward.Progress <= progress))
            await PlayOut(index, item);
    }

    /// <summary>Fills the bar, and stops at each reward on the way to play its payment. The task does not wait for the last stretch.</summary>
    public async Task UpdateProgress(float progress)
    {
        foreach (var (index, item) in OpenItems())
        {
            _progressBar.Value = Math.Min(progress, item.Reward.Progress);
            if (item.Reward.Progress > progress)
            {
                _listView.DoShow(index, AnchorPosition.StartListArea).Forget();
                return;
            }
            await PlayOut(index, item);
        }
    }

    public void Hide()
    {
        _listView.Clear();
        _animation.Hide();
        Object.SetActive(false);
    }

    public async Task DoHide()
    {
        await _animation.DoHide(0);
        if (this != null)
            Hide();
    }

    private (int Index, RoomTaskProgressListItem Item)[] OpenItems() => [.. Items.Index().Where(static open => !open.Item.IsCompleted)];

    private async Task PlayOut(int index, RoomTaskProgressListItem item)
    {
        await _listView.DoShow(index, AnchorPosition.StartListArea);
        if (_listView.Items.Contains(item))
            await item.DoComplete();
    }

    private void LayOut(float width)
    {
        var scale = Math.Clamp(Span / width, SmallestScale, LargestScale);
        var listWidth = RoomView.RoomPartWidth / scale;
        var margin = (listWidth - Math.Min(width, Span / scale)) / 2;
        _listView.Transform.SetLocalScaleXY(scale);
        _listView.BoxCollider!.Size = _listView.BoxCollider.Size with { X = listWidth };
        (_listView.LeftIndent, _listView.RightIndent) = (margin - Overhang, margin + Overhang);
        _progressBar.SetSize(width);
        _progressBar.Transform.SetLocalPositionX((width - listWidth) / 2 + _listView.LeftIndent);
    }
}
