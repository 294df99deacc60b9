using Lumora.Merge;

namespace Lumora.Meta;

/// <summary>Shows a wanted token beside the one that is paid for it.</summary>
public sealed class SpecialTaskView : Component
{
    [Stored] private TokenSpriteElement _token = null!, _reward = null!;

    public Task Init(TokenInfo token, TokenInfo? reward)
    {
        _reward.Cancel();
        _reward.HideIcon();
        return Task.WhenAll(_token.LoadIcon(token.Type, token.Level), reward is { } pay ? _reward.LoadIcon(pay.Type, pay.Level) : Task.CompletedTask);
    }
}
