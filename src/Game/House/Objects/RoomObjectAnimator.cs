namespace Lumora.House;

/// <summary>An invisible skeleton that moves one object of a room through one animation. It comes from the recycler.</summary>
public sealed class RoomObjectAnimator : Element, Velmoran.UI.IReceivable, Velmoran.UI.IReleasable
{
    private const string InitAnimationName = "init";
    private const float InstallFadeTime = 0.3f;

    [Stored] private SkeletonAnimation _animation = null!;
    [Stored] private Transform _container = null!;
    [Stored] private string[] _changeAnimations = [];
    [Stored] private string[] _installFlatAnimations = [], _installHandlingAnimations = [], _installHeavyAnimations = [], _installLightAnimations = [];
    [Stored] private string[] _removeFlatAnimations = [], _removeHangingAnimations = [], _removeHeavyAnimations = [], _removeLightAnimations = [];

    private RoomObject? _roomObject;
    private TransformData _roomObjectTransformData;
    private Tween? _fade;

    /// <summary>Moves and fades an object. Without a clip for its type it changes without a movement.</summary>
    public Task PlayAsync(RoomObject roomObject, RoomObjectActionType actionType)
    {
        var clip = GetAnimation(roomObject.Type, actionType);
        PickUp(roomObject);
        return Play(roomObject, actionType, clip, Alive).DoneWith(Alive);
    }

    /// <summary>Ends the movement of the object. The object is put back to where it belongs, and its fade is completed.</summary>
    public void Cancel()
    {
        var carried = _roomObject;
        _roomObject = null;
        _fade?.Kill(complete: true);
        _fade = null;
        if (carried != null)
            carried.Transform.SetLocalTransformData(_roomObjectTransformData);
        // The data name the object's parent, and a rig that waits would keep a room in memory that is gone.
        _roomObjectTransformData = default;
    }

    /// <summary>A clip for the action on an object of this type, chosen by chance. Null when none is listed or the skeleton lacks it.</summary>
    public SkeletonClip? GetAnimation(RoomObjectType type, RoomObjectActionType actionType)
    {
        var names = actionType switch
        {
            RoomObjectActionType.Change => _changeAnimations,
            RoomObjectActionType.Install => ByType(_installFlatAnimations, _installHandlingAnimations, _installHeavyAnimations, _installLightAnimations),
            RoomObjectActionType.Remove => ByType(_removeFlatAnimations, _removeHangingAnimations, _removeHeavyAnimations, _removeLightAnimations),
            _ => throw new ArgumentOutOfRangeException(nameof(actionType), actionType, null),
        };
        return names.Random() is { } name ? _animation.State.Data.FindClip(name) : null;

        string[] ByType(params string[][] lists) => lists.AtIndex((int)type) ?? throw new ArgumentOutOfRangeException(nameof(type), type, null);
    }

    public void OnReceived() => Rest();

    public void OnReleased()
    {
        Cancel();
        Rest();
    }

    private void Rest()
    {
        _animation.SetAnimation(0, InitAnimationName, false).MixDuration = 0;
        _animation.Update(0);
    }

    private void PickUp(RoomObject roomObject)
    {
        (_roomObject, _roomObjectTransformData) = (roomObject, roomObject.Transform.GetLocalTransformData());
        // The rig lies inside the room's view, so that both are destroyed together.
        Object.SetParent(roomObject.GetInParents<RoomView>()?.Object ?? roomObject.Object.Parent);
        Position = roomObject.Transform.Position;
        if (!roomObject.StaysInPlace)
            roomObject.Object.SetParent(_container.Object);
    }

    private async Task Play(RoomObject thing, RoomObjectActionType action, SkeletonClip? clip, CancellationToken alive)
    {
        if (action != RoomObjectActionType.Remove)
            thing.SetActive(true);
        var fade = _fade = action switch
        {
            RoomObjectActionType.Install => thing.DOFade(1, InstallFadeTime, 0),
            RoomObjectActionType.Remove => thing.DOFade(0, clip?.Duration ?? 0, 1),
            _ => null,
        };
        if (clip is not null)
        {
            var movement = _animation.SetAnimation(0, clip.Name, false).SetMix(0);
            _animation.Update(0);
            await movement.Ended(alive);
        }
        if (fade is not null)
            await fade.Ended(alive);
        if (action != RoomObjectActionType.Remove || _roomObject == null)
            return;
        thing.SetActive(false);
        // The object must be opaque when it is switched on again.
        thing.DOFade(1, 0, 1).Kill();
    }
}
