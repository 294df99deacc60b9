namespace Lumora.Merge;

/// <summary>
/// Shows a token that an order wants, in places other than the order strip. While a board is open, a tap on it shows the token's chain.
/// </summary>
public sealed class TaskItemElement : Component, Velmoran.ObjectPool.IReleasable
{
    [Stored] private TokenSpriteElement _icon = null!;
    [Stored] private BaseButton _button = null!;
    [Stored] private BaseUiAnimation _animation = null!, _doneAnimation = null!;

    private TaskItemData _data = null!;

    public static event Action<TokenType, int>? Click;

    public bool IsCompleted { get; private set; }

    public void Init(TaskItemData data)
    {
        (_data, IsCompleted) = (data, false);
        _icon.LoadIcon(data.TokenType, data.Level).Forget();
        _doneAnimation.Hide();
    }

    public Task DoShow() => _animation.DoShow(0);

    public void UpdateState(bool isCompleted)
    {
        if (isCompleted == IsCompleted)
            return;
        IsCompleted = isCompleted;
        _doneAnimation.Switch(isCompleted, animated: true);
    }

    public void OnReleased()
    {
        _animation.Hide();
        _icon.Cancel();
    }

    protected override void OnWake()
    {
        _button.Click += () => Click.Raise(_data.TokenType, _data.Level);
        _animation.Hide();
        _doneAnimation.Hide();
    }
}
