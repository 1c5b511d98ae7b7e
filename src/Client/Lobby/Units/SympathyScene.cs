using Vellmarch.Client.Lobby.Themes;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The scene on the page of the fellowship: the player's figure among the companions who strengthen it most.</summary>
public static class SympathyScene
{
    public const string Name = "Synth";

    private const string Place = RenderTextureSceneManager.Folder + "Themes/" + Name;

    public static void Register() => Templates.Register(RenderTextureSceneManager.Folder + Name, static () =>
    {
        RenderTextureSceneObject scene = Templates.Find(Place)!.Copy<RenderTextureSceneObject>();
        scene.Object.Add(new Gathering());
        return scene;
    });

    /// <summary>The leader, and then those who add most.</summary>
    private static IEnumerable<int> Company =>
    [
        .. (ClientData.instance.userData?.units ?? []).Select(static unit => unit.id).Where(UnitDataObject.IsMyMainUnit).Take(1),
        .. (ClientData.instance.userData?.sympathy ?? []).SelectMany(static value => value.providerList ?? [])
            .GroupBy(static giver => giver.unitID).OrderByDescending(static giver => giver.Sum(static gift => gift.value))
            .Select(static giver => giver.Key),
    ];

    /// <summary>Places the company once the scene is there.</summary>
    private sealed class Gathering : Component
    {
        protected override void OnStarted()
        {
            foreach ((int unit, SceneObject spot) in Company.Zip(Object.GetBelow<LobbySceneRoot>()!.unitSpots))
                LobbyPlace.Stand(unit, spot, look: ClientData.instance.AvatarData);
        }
    }
}
