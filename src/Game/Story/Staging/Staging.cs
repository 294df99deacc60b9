namespace Lumora.Story;

/// <summary>
/// The screenplay of an episode, read from "name.staging": who does what in each intro and answer, second by second. A <see cref="Cast"/> plays it.
/// docs/staging.md describes how it is written.
/// </summary>
public sealed class Staging : EngineObject
{
    /// <summary>The names of the camera's role and of Nola's, which every staging has.</summary>
    public const string Camera = "Camera", Nola = "Nola";

    public List<Role> Roles { get; } = [];
    /// <summary>All pictures that the roles show at some time, except for those of figures.</summary>
    public HashSet<Sprite> Pictures { get; } = [];
    public List<Shot> Shots { get; } = [];
    public SoundClip? Music { get; set; }
    public SoundClip? Ambience { get; set; }

    /// <summary>Lets the game read ".staging" files. It is called before the first scene.</summary>
    public static void AddLoader() => Resources.AddLoader(".staging", StagingReader.Read);

    /// <summary>All pictures that the staging shows, including those of its figures.</summary>
    public IEnumerable<Sprite> AllPictures => Roles.SelectMany(static role => role.Skeleton?.DefaultSkin.Sprites ?? []).Concat(Pictures);

    public void PreparePictures()
    {
        foreach (var picture in AllPictures)
            picture.Prepare();
    }

    public Shot? FindShot(string name) => Shots.Find(shot => shot.Name == name);
}
