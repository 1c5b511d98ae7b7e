using Vellmarch.Client.Lobby.Units;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>An entry of <see cref="UISelectTeam"/>: a team with its faces.</summary>
public sealed class TeamSlip : Slip
{
    public const float SlipWidth = 592, SlipHeight = 84;
    private const float Face = 58, Border = 20;

    private readonly Label title, about;
    private readonly TeamFaces faces;

    public TeamSlip()
    {
        (Width, Height) = (SlipWidth, SlipHeight);
        Children.Add(title = new Label
        {
            Name = "title", Style = Lettering.Subheading.In(Palette.Ink), Pivot = Pivot.Left,
            Position = new Vector2(Border - Width / 2, 14),
        });
        Children.Add(about = new Label
        {
            Name = "about", Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(Border - Width / 2, -14),
        });
        Children.Add(faces = new TeamFaces(Face));
        faces.Position = new Vector2(Width / 2 - Border - faces.Width, 1);
    }

    /// <param name="team">The number of the team, from 0.</param>
    public void Show(int team)
    {
        if (ClientData.instance.userData is not { } account)
            return;
        IReadOnlyList<int> units = TeamKind.Quests[account, team].Front;
        (Name, IsChosen) = ($"team {team + 1}", TeamKind.Quests.Read(account).Current == team);
        title.Text = Caption.Get("Yard_teamNumber", Written(team + 1));
        about.Text = units.Count == 0 ? Caption.Get("Yard_teamEmpty")
            : Caption.Get("Yard_teamLevels", Written(units.Sum(id => account.GetUnitObjByID(id)?.GetLv() ?? 0)));
        faces.Show(units);
    }
}
