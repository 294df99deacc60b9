/*
 * Swells and shrinks an inner container in an endless loop, and hides that container alone.
 */
namespace Lumora.Merge;

/// <summary>The frame around the selected token, which swells and shrinks.</summary>
public sealed class TokenSelector : Component, Velmoran.ObjectPool.IReleasable
{
    [Stored] private Transform _breatheContainer = null!;

    public void DoBreathe() => _breatheContainer.DOScaleXY(1.035f, 0.5f).With(Eases.InOutSine).Loop(-1, LoopKind.Yoyo);
    public void ChangeVisibility(bool isVisible) => _breatheContainer.Object.SetActive(isVisible);

    public void OnReleased()
    {
        // The loop can stop at any scale up to 1.035, so the next use starts from 1.
        _breatheContainer.LocalScale = Vector3.One;
        ChangeVisibility(true);
    }
}
