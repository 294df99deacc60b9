/*
 * Loads the event's content in OnCreateAsync, connects it in OnOpenStart and destroys it in
 * OnCloseComplete. Subclasses choose the content and its animation, and can add handlers in
 * OnContentReady. Content is null before loading and after closing, so they must use it only in
 * between.
 */
namespace Lumora.Events;

/// <summary>A popup of a flower event. Each event brings what it shows, and that stays only while it is open.</summary>
public abstract class CurrencyFarmingEventPopup<T> : Popup where T : BaseEventBackButtonContent
{
    [Stored] private AnimationsSet _animations = null!;

    private T? _content;

    public override BaseButton? BackButton => _content?.BackButton;

    protected T Content => _content!;

    public override void BackPressed() => Close();

    protected abstract Task<T> Load(CurrencyFarmingEventContent source);
    protected abstract BaseUiAnimation AnimationOf(T content);

    protected override async Task OnCreateAsync() => _content = await Load(CurrencyFarmingEventDataManager.CurrentContent);

    protected override void OnOpenStart(ViewParam? viewParam)
    {
        base.OnOpenStart(viewParam);
        _animations.Add(AnimationOf(Content));
        Content.BackClick += Close;
        OnContentReady();
        // Comes after the content's animation has been added, so that the content is hidden too.
        _animations.Hide();
    }

    protected virtual void OnContentReady() { }

    protected override void OnCloseComplete()
    {
        base.OnCloseComplete();
        _animations.Clear();
        if (_content != null)
            _content.Object.Destroy();
        _content = null;
    }
}
