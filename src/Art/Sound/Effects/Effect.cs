using Vellmarch.Art.Sound.Signal;
using Vellmarch.Art.Sound.Studio;

namespace Vellmarch.Art.Sound.Effects;

/// <summary>
/// How loud an effect is and where it sounds. Loudness is that of its strongest fifth of a second, so that short sounds count
/// for what they are.
/// </summary>
public sealed record Family(string Name, double Loudness, Room Room, double Distance, bool Wide = false)
{
    /// <summary>Heard hundreds of times an hour: close, dry and small.</summary>
    public static readonly Family Touch = new("touch", -26, Room.Cupboard, 0.1);
    public static readonly Family Step = new("step", -30, Room.Cupboard, 0.3);
    public static readonly Family Swing = new("swing", -25, Room.Cupboard, 0.3);
    public static readonly Family Blow = new("blow", -19, Room.Cupboard, 0.4);
    public static readonly Family Thing = new("thing", -22, Room.Parlour, 0.3);
    public static readonly Family Magic = new("magic", -20, Room.Parlour, 0.55, Wide: true);
    public static readonly Family Jingle = new("jingle", -20, Room.Parlour, 0.4);
    public static readonly Family Voice = new("voice", -16, Room.Cupboard, 0.3);
    public static readonly Family Great = new("great", -17, Room.Hall, 0.5, Wide: true);
}

/// <summary>A sound effect under the name by which the game asks for it.</summary>
/// <param name="Takes">How many variations there are. The first has the plain name, the others end in _2, _3 and so on.</param>
public sealed record Effect(string Name, Family Family, int Takes, Action<Foley> Make)
{
    public string FileName(int take) => take == 0 ? Name : $"{Name}_{take + 1}";

    public Stereo Record(int take)
    {
        // A wide sound is two takes at once, one for each ear.
        double[] places = Family.Wide ? [-0.75, 0.75] : [0];
        Stereo part = Foley.Silence();
        for (int side = 0; side < places.Length; side++)
        {
            Foley table = new(Chance.For(Name, take * 10 + side));
            Make(table);
            part.Place(table.Track.Samples, places[side]);
        }

        Desk desk = new(part.Length, loops: false, Family.Room);
        desk.Add(part, Family.Distance, 0);
        Stereo sound = desk.Finish();
        Master.Warm(sound, 0.6);
        sound.Scale(Audio.Gain(Family.Loudness - Loudness.Loudest(sound, 0.2)));
        Master.Limit(sound, loops: false, 0.01);
        return Ending.Trim(sound, 0.03);
    }
}
