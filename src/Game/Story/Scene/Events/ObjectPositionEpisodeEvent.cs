namespace Lumora.Story;

/// <summary>Moves an object of an episode's scene to another place at some point of a stage.</summary>
public sealed class ObjectPositionEpisodeEvent : BaseEpisodeEvent<ObjectPositionEpisodeEvent.PositionEpisodeExecutionState>
{
    public sealed class PositionEpisodeExecutionState : EpisodeExecutionState
    {
        [Stored] private Vector3 _position;

        /// <summary>The object's new position in the world.</summary>
        public Vector3 Position => _position;
    }

    [Stored] private Transform _object = null!;

    protected override void Execute(PositionEpisodeExecutionState entry) => _object.Position = entry.Position;
}
