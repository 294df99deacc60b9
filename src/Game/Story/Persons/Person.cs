namespace Lumora.Story;

/// <summary>Who lives in the story. Stands in saves by number and in dialogues by name.</summary>
public enum Person
{
    Unknown = -1,
    Zudo = 0,
    Baron = 3,
    Brad = 4,
    Troy = 5,
    JeanPaul = 6,
    Kris = 7,
    Nola = 8,
    Dera = 9,
    SpecialAgent = 10,
}
