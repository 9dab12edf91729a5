/*
 * Builds the controls of the test scene and turns each press into an event. The constructor makes
 * two halves, the list of villages and the main menu, whose rows come from BuildingButtons and
 * EffectsButtons. This node also listens to three of the events that its own buttons fire, so
 * showing and hiding menus takes the same path as the requests to other listeners. It has to be
 * registered with the same event manager for that to work.
 */
using HoardQuest.Engine.Nodes;
using HoardQuest.Engine.Text;
using HoardQuest.Engine.Widgets;
using HoardQuest.Game.Foundation.Look;
using HoardQuest.Game.PetsCollections.Pets;
using HoardQuest.Protocol.Village;
using Microsoft.Xna.Framework;

namespace HoardQuest.Game.Village.Sandbox;

/// <summary>
/// The scene's buttons: a list of the villages, and menus that can be hidden. Each button fires an event and does nothing else.
/// </summary>
public sealed class UiController
    : Node, IEventListener<ChangeVillagesButtonClickEvent>, IEventListener<ToggleBuildingsEvent>, IEventListener<ToggleEffectsEvent>
{
    private readonly IEventManager _events;
    private readonly Node _selectVillages;
    private readonly Node _mainMenu;
    private readonly Node _buildingsMenu;
    private readonly Node _effectsMenu;

    public UiController(IEventManager events, IEnumerable<VillageSettingsRecord> villages)
    {
        _events = events;
        Anchor = Anchor.Stretch;
        // Each value of the enum gets a row in both menus, whether or not the village on show has
        // a plot for it.
        var buildings = Enum.GetValues<HouseBonus>();
        // Choosing a village leaves this list open, since nothing here reacts to
        // SwitchVillageEvent; several can be tried in a row until "close" is pressed.
        _selectVillages = new Grid(3, 330, 92)
        {
            Anchor = Anchor.Stretch,
            Spacing = 8,
            Children =
            [
                .. villages.Select(village => Control(village.LocationId, new SwitchVillageEvent(village), 330)),
                Control("close", new ChangeVillagesButtonClickEvent(), 330),
            ],
        };
        _buildingsMenu = new Column { Spacing = 4, Children = [.. buildings.Select(BuildingButtons)] };
        // Starts hidden, while the buildings' rows start enabled. The two menus toggle
        // independently, so both or neither can be open.
        _effectsMenu = new Column { Spacing = 4, Children = [.. buildings.Select(EffectsButtons)], Enabled = false };
        Grid main = new(5, 200, 92)
        {
            Spacing = 8,
            Children =
            [
                Control("villages", new ChangeVillagesButtonClickEvent()),
                Control("buildings", new ToggleBuildingsEvent()),
                Control("effects", new ToggleEffectsEvent()),
                Control("catapult", new ToggleCatapultEvent()),
                Control("pits", new TogglePitsEvent()),
                Control("racoon", new TogglePetsEvent(PetBonus.Raid)),
                Control("leo", new TogglePetsEvent(PetBonus.Attack)),
                Control("corgi", new TogglePetsEvent(PetBonus.Defense)),
                Control("quit", new QuitTestSceneEvent()),
            ],
        };
        // Hidden at first, so that the scene opens with the list of villages.
        _mainMenu = new Column
        {
            Anchor = Anchor.Bottom, Pivot = new Vector2(0.5f, 0), Y = 16, Spacing = 16, Enabled = false,
            Children = [_buildingsMenu, _effectsMenu, main],
        };
        Children = [_mainMenu, _selectVillages];
    }

    public void ReceiveEvent(ChangeVillagesButtonClickEvent eventData)
    {
        // Both are flipped together, so they swap only as long as they start in opposite states. A
        // change to one alone would show both or neither.
        Toggle(_mainMenu);
        Toggle(_selectVillages);
    }

    public void ReceiveEvent(ToggleBuildingsEvent eventData) => Toggle(_buildingsMenu);

    public void ReceiveEvent(ToggleEffectsEvent eventData) => Toggle(_effectsMenu);

    private static void Toggle(Node menu) => menu.Enabled = !menu.Enabled;

    private Row BuildingButtons(HouseBonus type) => ButtonsOf(
        type,
        Control("+", new IncreaseBuildingLevelEvent(1, type)),
        Control("-", new IncreaseBuildingLevelEvent(-1, type)),
        Control("hit", new DamageBuildingEvent(type)),
        Control("mend", new FixBuildingEvent(type)));

    private Row EffectsButtons(HouseBonus type) => ButtonsOf(
        type,
        Control("target", new PlayAttackEffectEvent(type)),
        Control("builders", new PlayUpgradeEffectEvent(type)),
        Control("grown", new PlayLevelUpEffectEvent(type)),
        Control("bang", new PlayExplosionEffectEvent(type)));

    /// <summary>
    /// The label comes first, then the buttons in the order in which they are passed.
    /// </summary>
    private static Row ButtonsOf(HouseBonus type, params Node[] buttons) => new()
    {
        Spacing = 4,
        Children = [new Label(type.ToString()) { Font = Fonts.SmallButton, Width = 230, Height = 60 }, .. buttons],
    };

    /// <summary>
    /// T must stay the concrete event type, because Fire looks for listeners of exactly
    /// IEventListener&lt;T&gt;. Passing the request as a plain IEvent would reach only the debug
    /// listeners. The request is created once and fired again at each press, which works because
    /// the events are immutable records.
    /// </summary>
    private Button Control<T>(string name, T request, float width = 200)
        where T : IEvent =>
        new(Buttons.Blue.Small(), name) { Width = width, Height = 88, Pressed = () => _events.Fire(request) };
}
