/*
 * Keeps one on/off state and hands it to a group of objects, lights and meshes, and to the
 * button's colours. OnCreated applies the starting state and then subscribes ChangeLightState to
 * the button, so clicks and calls from other code take the same path through Change.
 */
using Engine.Rendering;

namespace SharedAssetBundleScripts.Runtime.SetLocationScripts;

/// <summary>Switches a group of lights, glowing meshes and other objects together, also by a button of the place.</summary>
[Downloadable]
public sealed class SourceLightManager : Component
{
    [Optional] private bool _startState;
    [Optional] private Button? _button;
    [Optional] private Color _disabledColor = Color.WHITE;
    [Optional] private Color _enabledColor = Color.WHITE;
    [Optional] private SceneObject[] _controllers = [];
    [Optional] private Light[] _lights = [];
    [Optional] private MeshRenderer[] _meshes = [];

    public bool State { get; private set; }

    public void ChangeLightState()
    {
        State = !State;
        Change(State);
    }

    protected override void OnCreated()
    {
        State = _startState;
        // Applied at once, so that things saved in a different condition agree with State before
        // the first toggle.
        Change(State);
        if (_button != null) _button.OnClick += ChangeLightState;
    }

    private void Change(bool curState)
    {
        // The highlighted colour is set as well, so the button shows the state under the pointer
        // too.
        if (_button != null) _button.NormalColor = _button.HighlightedColor = curState ? _enabledColor : _disabledColor;
        foreach (var controller in _controllers) controller.SetActive(curState);
        foreach (var light in _lights) light.Enabled = curState;
        foreach (var mesh in _meshes) mesh.Enabled = curState;
    }
}
