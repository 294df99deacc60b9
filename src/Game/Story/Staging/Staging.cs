namespace Lumora.Story;

/// <summary>
/// The screenplay of an episode, "name.staging": who does what in each intro and answer, second by second. A
/// <see cref="Cast"/> plays it. docs/staging.md tells how it is written.
/// </summary>
public sealed class Staging : EngineObject
{
    /// <summary>Every staging has these two roles.</summary>
    public const string Camera = "Camera", Nola = "Nola";

    public List<Role> Roles { get; } = [];
    /// <summary>All that its roles show at some time.</summary>
    public HashSet<Sprite> Pictures { get; } = [];
    public List<Shot> Shots { get; } = [];
    public SoundClip? Music { get; set; }
    public SoundClip? Ambience { get; set; }

    /// <summary>One of the steps before the first scene.</summary>
    public static void AddLoader() => Resources.AddLoader(".staging", StagingReader.Read);

    /// <summary>Those of its figures too.</summary>
    public IEnumerable<Sprite> AllPictures => Roles.SelectMany(static role => role.Skeleton?.DefaultSkin.Sprites ?? []).Concat(Pictures);

    public void PreparePictures()
    {
        foreach (var picture in AllPictures)
            picture.Prepare();
    }

    public Shot? FindShot(string name) => Shots.Find(shot => shot.Name == name);
}
