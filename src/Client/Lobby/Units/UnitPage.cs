using System.Collections;
using System.Globalization;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Data;
using Vellmarch.Client.Models;
using Vellmarch.Client.Net;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Everybody in the company, what they can do, and who comes along.</summary>
public sealed class UnitPage : UIFramePage
{
    private const int TeamSize = 5, Columns = 5;
    private const float CardWidth = 124, CardHeight = 164, Gap = 12;

    private Grid cards = null!;
    private Table values = null!, skills = null!;
    private Label unitName = null!, unitTitle = null!, teamCount = null!;
    private Widget modelFrame = null!;
    private ModelViewer? viewer;
    private GoldButton join = null!;
    private UnitObject? chosen;
    private List<int> team = [];
    private bool isChanged;

    public override string URL => "/unitpage/";

    public override string positionURL => URL;

    public override void OnOpen(string[] param)
    {
        BaseLobbyMode.CloseHomePage();
        team = [.. ClientData.instance.userData?.GetTeamList(UserDataObject.Selected, true) ?? []];
        isChanged = false;
        OpenViewer();
        ShowCards();
        Choose(ClientData.instance.userData?.units?.FirstOrDefault());
        base.OnOpen(param);
    }

    public override void OnClose()
    {
        viewer?.SetVisibility(false);
        base.OnClose();
    }

    protected override void Build()
    {
        Depth = 10;
        Children.Add(new Backdrop());
        Children.Add(new PageHead { Caption = "Place_units", Back = Leave, Position = new Vector2(-616, 256) });
        Children.Add(teamCount = new Label { Style = Lettering.Strong.In(Palette.Mist), Pivot = Pivot.Right, Position = new Vector2(90, 250) });
        Children.Add(new LacquerPanel
        {
            Name = "company", Width = Columns * (CardWidth + Gap) + 56, Height = 556, Position = new Vector2(-252, -62),
            Children =
            {
                new ScrollList { Width = Columns * (CardWidth + Gap) + 24, Height = 520, Ground = Palette.Petrol, Items = { (cards = new Grid { CellWidth = CardWidth + Gap, CellHeight = CardHeight + Gap, PerLine = Columns, Position = new Vector2((CardWidth + Gap) / 2, -(CardHeight + Gap) / 2) }) } },
            },
        });
        Children.Add(new PaperPanel
        {
            Name = "who", Width = 470, Height = 556, Position = new Vector2(384, -62),
            Children =
            {
                (modelFrame = new Widget { Name = "model frame", Width = 170, Height = 200, Position = new Vector2(-134, 156) }),
                (unitName = new Label { Style = Lettering.Heading, Width = 240, Align = new Vector2(0, 0.5f), Position = new Vector2(76, 220) }),
                (unitTitle = new Label { Style = Lettering.Label, Width = 240, Height = 40, Wraps = true, Align = new Vector2(0, 0.5f), Position = new Vector2(76, 186) }),
                (skills = new Table { Gap = new Vector2(0, 4), Position = new Vector2(-44, 156) }),
                (values = new Table { Columns = 2, Gap = new Vector2(10, 2), Position = new Vector2(-204, 46) }),
                (join = new GoldButton { Name = "join", Width = 300, Height = 60, Position = new Vector2(0, -226), Clicked = JoinOrLeave }),
            },
        });
    }

    private void OpenViewer()
    {
        if (!viewer)
        {
            viewer = new ModelViewer { Parent = BaseLobbyMode.instance?.SceneRoot };
            viewer.SetupCamera(modelFrame);
        }
        viewer.SetVisibility(true);
    }

    private void ShowCards()
    {
        cards.Object.DestroyChildren();
        foreach (UnitObject unit in (ClientData.instance.userData?.units ?? []).OrderByDescending(unit => team.Contains(unit.id)).ThenByDescending(static unit => unit.GetLv()))
        {
            cards.Children.Add(new UnitCard
            {
                Name = $"unit {unit.id}", Portrait = UnitPhoto.Of(unit.id), UnitName = unit.GetLocalName(), Element = unit.GetElement(), Family = unit.Kind?.GetCluster() ?? 0,
                Stars = unit.Kind?.rare ?? 1, Level = unit.GetLv(), Clicked = () =>
                {
                    ButtonSFX.Select();
                    Choose(unit);
                },
                Children = { team.Contains(unit.id) ? new Ribbon { Caption = "Unit_inTeam", Height = 22, Position = new Vector2(0, 62) } : null },
            });
        }
        teamCount.Text = Caption.Get("TeamCount", team.Count.ToString(CultureInfo.InvariantCulture), TeamSize.ToString(CultureInfo.InvariantCulture));
    }

    private void Choose(UnitObject? unit)
    {
        chosen = unit;
        foreach (UnitCard card in cards.Object.GetAllBelow<UnitCard>())
            card.IsChosen = card.Name == $"unit {unit?.id}";
        if (unit?.Kind is not { } kind)
            return;
        viewer?.Setup(unit.id, bUnit: true, showWeapon: true, cleanOld: true);
        unitName.Text = unit.GetLocalName();
        unitTitle.Text = Caption.GetUnitTitle(unit.id);
        skills.Object.DestroyChildren();
        foreach (int skill in kind.fixedSkill ?? [])
            skills.Children.Add(new Label { Text = Caption.Get($"Skill_{skill}"), Style = Lettering.Strong.In(Palette.Umber), Width = 230, Align = new Vector2(0, 0.5f), Height = 22 });
        values.Object.DestroyChildren();
        (string Caption, int Value)[] rows =
        [
            ("Value_health", unit.GetHp(null)), ("Value_attack", unit.GetAttack(null)), ("Value_defence", unit.GetDefence(null)), ("Value_magic", unit.GetMagicPower(null)),
            ("Value_hit", unit.GetHitRate(null)), ("Value_dodge", unit.GetDodge(null)), ("Value_critical", unit.GetCritHit(null)), ("Value_move", unit.GetMove(null)),
        ];
        for (int i = 0; i < rows.Length; i++)
            values.Children.Add(new ValueRow { Width = 196, Text = Caption.Get(rows[i].Caption), Value = rows[i].Value.ToString(CultureInfo.InvariantCulture), IsStriped = i / 2 % 2 == 0 });
        ShowJoin();
    }

    private void ShowJoin()
    {
        bool isIn = chosen != null && team.Contains(chosen.id);
        join.Caption = isIn ? "Team_leave" : "Team_join";
        join.Enabled = chosen != null && (isIn ? team.Count > 1 : team.Count < TeamSize);
    }

    private void JoinOrLeave()
    {
        if (chosen is null)
            return;
        ButtonSFX.Ok();
        if (!team.Remove(chosen.id))
            team.Add(chosen.id);
        isChanged = true;
        ShowCards();
        Choose(chosen);
    }

    private void Leave()
    {
        ButtonSFX.Close();
        if (isChanged)
            CoroutineHub.GetInstance().StartRoutine(Commit());
        Close();
        BaseLobbyMode.GoHomePage();
    }

    /// <summary>Tells the server who comes along; it has the last word.</summary>
    private IEnumerator Commit()
    {
        if (ClientData.instance.userData is not { } account)
            yield break;
        Dictionary<string, List<int>?> teams = new(account.team ?? []) { [UserDataObject.TeamKey + account.teamCurrent.ToString(CultureInfo.InvariantCulture)] = team };
        BaseLobbyMode.OpenConnectingPage();
        CommitTeamDataResponseObject reply = new();
        yield return ServerUtil.RESTCall("CommitTeamData", new() { ["team"] = Json.Write(teams), ["teamCurrent"] = account.teamCurrent }, reply);
        BaseLobbyMode.CloseConnectingPage();
        if (reply.IsFailed || reply.res is not { } stored)
        {
            BaseLobbyMode.OpenMsg(Caption.Get("Error"), Caption.Get("errorConnectFail"), null);
            yield break;
        }
        account.team = stored.team?.ToDictionary(static entry => entry.Key, static entry => (List<int>?)entry.Value) ?? account.team;
        if (!string.IsNullOrEmpty(stored.error))
            BaseLobbyMode.OpenMsg(Caption.Get("Error"), Caption.Get(stored.error), null);
        BaseLobbyMode.instance?.RefreshTeammates();
    }
}
