using Lumora.Tutorials;

namespace Lumora;

/// <summary>Leaves a small sparkle wherever the player touches a control.</summary>
public static class GlobalEventHandlers
{
    private const float TapDepth = -49;
    private const float TapTime = 0.6f;

    /// <summary>The board switches it off: there every touch has an answer of its own.</summary>
    public static bool IsEnabled { get; set; } = true;

    /// <summary>One of the steps right after the first scene.</summary>
    public static void Initialize()
    {
        InputManager.Down += OnDown;
        // Just behind the hand.
        TutorialHandView.DoPush += static hand => PlayTapFx(hand.Object.Layer, hand.Transform.Position + 0.1f * Vector3.UnitZ);
    }

    public static void PlayTapFx(int layer, Vector3 position) =>
        FxManager.GetAndPlay(Effects.Other.TapPlain, null, position)?.SetLayer(layer).ReleaseAfter(TapTime);

    private static void OnDown(RawInputData input)
    {
        if (IsEnabled && input.Controls is [Component first, ..])
            PlayTapFx(first.Object.Layer, input.Point.WorldPosition with { Z = TapDepth });
    }
}
