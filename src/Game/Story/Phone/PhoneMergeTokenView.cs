using Lumora.Merge;

namespace Lumora.Story;

/// <summary>The icon of a token, with a mark if the token counts as completed.</summary>
public sealed class PhoneMergeTokenView : Component, Velmoran.ObjectPool.IReleasable
{
    [Stored] private TokenSpriteElement _token = null!;
    [Stored] private Transform _containerCompleted = null!;

    public void ShowToken(TokenType type, int level, bool isCompleted)
    {
        _token.LoadIcon(type, level).Forget();
        _containerCompleted.Object.SetActive(isCompleted);
    }

    public void OnReleased() => _token.Cancel();
}
